/** A product of another category can't join the comparison. */
export class WrongCategoryError extends Error {}

/** The comparison is full. */
export class TooManyProductsError extends Error {}
