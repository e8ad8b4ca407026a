import type { StockStatus } from '../../../src/features/catalogue/models/BaseProduct';
import type { ProductAttributes } from '../../../src/features/catalogue/models/ProductAttributes';
import type { Color } from '../pictures/colors.ts';
import type { FeatureName } from './features.ts';
import type { Department, Group, Kind } from './kinds.ts';

export interface ProductFeature {
  name: FeatureName;
  label: string;
  value: string;
  unit?: string;
  /** The value with its unit, such as "55 pollici". */
  text: string;
}

export interface Product {
  code: string;
  /** The number of its barcode. */
  ean: string;
  title: string;
  brand: string;
  kind: Kind;
  group: Group;
  department: Department;
  color: Color;
  /** Tells its picture from those of other products of the same kind and colour. */
  variant: number;
  features: ProductFeature[];

  price: number;
  /** What the maker advises to ask. */
  suggestedPrice?: number;
  /** The lowest price of the last 30 days. */
  priorPrice?: number;
  /** Whether the suggested price is shown crossed out. */
  isCrossedOut: boolean;

  stock: StockStatus;
  isNew: boolean;
  /** The day on which it comes out. */
  preOrderUntil?: string;
  /** From 0 to 5; 0 when nobody has written about it. */
  rating: number;
  /** From 0 to 1: lists begin with the most wanted. */
  popularity: number;
  has3dModel: boolean;
  /** What its records say of it that those of others don't. */
  record?: Partial<ProductAttributes>;
}

/** Whether it lies in a category, of whichever level. */
export function isInCategory({ department, group, kind }: Product, code: string) {
  return [department.code, group.code, kind.code].includes(code);
}

export function getEnergyClass({ features }: Product) {
  return features.find(({ name }) => name === 'classeEnergetica')?.value;
}

/** How many pieces the web shop has. */
export function getStockLevel({ stock, variant }: Product) {
  return { inStock: 5 + variant, lowStock: 2, outOfStock: 0, noStock: 0 }[stock];
}

/** Whether it comes on a van of its own. */
export function isHeavy({ kind }: Product) {
  return kind.size[3] > 20;
}

/** Parcels go out free from this price on. */
export const freeDeliveryFrom = 49;

export function getHomeDeliveryCost(price: number, isHeavy: boolean) {
  if (isHeavy) return 29.9;
  return price < freeDeliveryFrom ? 4.99 : 0;
}

/** Consoles that everybody waits for go to people alone, not to programs that buy them up. */
export function isAppOnly({ preOrderUntil, kind }: Product) {
  return Boolean(preOrderUntil) && kind.code.startsWith('C81');
}
