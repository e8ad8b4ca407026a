import type { Color } from '../pictures/colors.ts';
import type { DrawingName } from '../pictures/drawings.ts';
import type { FeatureName } from './features.ts';

/** A first-level category. */
export interface Department {
  /** "C1" to "C8": the app has a colour for each. */
  code: string;
  name: string;
  /** What the app calls it when the name is too long for a phone. */
  titleApp?: string;
  groups: Group[];
}

/** A second-level category. Its code has three characters; the first two choose the colour. */
export interface Group {
  code: string;
  name: string;
  kinds: Kind[];
}

/** A third-level category, and all that is needed to fill its shelf. */
export interface Kind {
  /** Five characters. */
  code: string;
  name: string;
  /** What a product's title says after its brand: "Tablet {ram}" gives "Tablet 8 GB". */
  title: string;
  /** The models, where others are called "Vela 5" or "Onda Pro". */
  names?: string[];
  /** What shoppers may call it instead. */
  words?: string;
  picture: DrawingName;
  colors: Color[];
  brands: string[];
  /** From the plainest product to the best. */
  prices: [from: number, to: number];
  /** Width, height and depth in cm, weight in kg. */
  size: [number, number, number, number];
  /** What lies in the package beside the product. */
  box?: string[];
  text: string;
  /** What the products differ in. The values stand from the plainest product to the best. */
  features: Partial<Record<FeatureName, (number | string)[]>>;
  /** How many products there are: 50 unless told otherwise. */
  count?: number;
  /** Some can be ordered before they come out. */
  preOrders?: boolean;
  /** The code of a kind that is sold in a bundle with it. */
  goesWith?: string;
  /** Codes of products that have a 3-D model, each with the features that its code tells. */
  models?: Record<string, Partial<Record<FeatureName, number>>>;
}
