import type { Product } from './Product';
import type { Feature } from './ProductAttributes';

/** A fact about several products: what it is for each of them, or nothing. */
interface ComparedFeature {
  name: string;
  values: (string | undefined)[];
  /** Whether the products differ in it. */
  differs: boolean;
}

export interface ComparedGroup {
  name: string;
  features: ComparedFeature[];
  differs: boolean;
}

/** The comparable facts of all these products, in groups as the first product has them. */
export function mergeClassifications(products: Product[]): ComparedGroup[] {
  const groupNames = new Set(products.flatMap(listGroups).map(({ name }) => name));
  return [...groupNames].flatMap(name => {
    const lists = products.map(product => listFeatures(product, name));
    const features = compare(lists);
    if (features.length === 0) return [];
    return { name, features, differs: features.some(({ differs }) => differs) };
  });
}

/** Takes the features of each product in one group. */
function compare(lists: Feature[][]): ComparedFeature[] {
  const comparable = lists.flat().filter(feature => feature.comparable);
  const byName = new Map(comparable.map(feature => [getKey(feature), feature]));
  return [...byName].map(([key, { name }]) => {
    const values = lists.map(
      features => features.find(feature => getKey(feature) === key)?.toString() || undefined,
    );
    return { name, values, differs: new Set(values).size > 1 };
  });
}

/** Some only have a code. */
function getKey({ name, code }: Feature) {
  return name || code;
}

function listFeatures(product: Product, group: string) {
  return listGroups(product)
    .filter(({ name }) => name === group)
    .flatMap(({ features }) => features ?? []);
}

function listGroups(product: Product) {
  return product.get('classifications') ?? [];
}
