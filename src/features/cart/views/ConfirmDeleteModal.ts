/** Asks before a product leaves the cart, and offers the wish list instead. */
export { ConfirmDeleteCommonModal as ConfirmDeleteModal } from '#shell';
