import type { ContentSelection } from '../../../shell/analytics';
import type { Product } from '../../catalogue/models/Product';

/** What a button asks for, and the trackers hear of. */
export type DetailKey =
  | 'info-product'
  | 'features'
  | 'description'
  | 'dimensions'
  | 'accessories'
  | 'specifications'
  | 'review'
  | 'energy-efficiency';

/** The keys by which a tablet's panel lists what it offers. */
export type EnableKey =
  Exclude<DetailKey, 'info-product' | 'energy-efficiency'> | 'info_product' | 'energy_efficiency';

interface Detail {
  enableKey: EnableKey;
  /** The end of the screen's name for the trackers. */
  screenName: string;
  title: string;
  /** In the menu, when it is written otherwise there. */
  menuTitle?: string;
  icon: string;
  /** What the trackers call a tap on its button. */
  itemId?: Extract<ContentSelection, { content_type: 'sidebar' }>['item_id'];
  /** Whether there is anything to read. */
  isOffered(product: Product): boolean;
}

/** The sides of a product that have a page of their own, in the order of the menu. */
export const details: Record<DetailKey, Detail> = {
  'info-product': {
    enableKey: 'info_product',
    screenName: 'flixmedia',
    title: 'Informazioni prodotto',
    icon: 'nvt-icon-info-product',
    isOffered: product => product.hasFlixmediaContent(),
  },
  features: {
    enableKey: 'features',
    screenName: 'features',
    title: 'Caratteristiche',
    icon: 'nvt-icon-features',
    itemId: 'caratteristiche',
    isOffered: product => isFilled(product.get('topAttributes')),
  },
  description: {
    enableKey: 'description',
    screenName: 'description',
    title: 'Descrizione',
    icon: 'nvt-icon-description',
    itemId: 'descrizione',
    isOffered: product => Boolean(product.get('description')),
  },
  dimensions: {
    enableKey: 'dimensions',
    screenName: 'dimensions',
    title: 'Dimensioni e peso',
    menuTitle: 'Dimensioni e Peso',
    icon: 'nvt-icon-dimensions',
    itemId: 'dimensioni e peso',
    isOffered: product => Boolean(product.getSizeAndWeight()),
  },
  accessories: {
    enableKey: 'accessories',
    screenName: 'accessories',
    title: 'Accessori',
    icon: 'nvt-icon-accessories',
    itemId: 'accessori',
    isOffered: product => Boolean(product.getAccesories()),
  },
  specifications: {
    enableKey: 'specifications',
    screenName: 'specifications',
    title: 'Specifiche tecniche',
    menuTitle: 'Specifiche Tecniche',
    icon: 'nvt-icon-specifications',
    itemId: 'specifiche tecniche',
    isOffered: () => true,
  },
  review: {
    enableKey: 'review',
    screenName: 'reviews',
    title: 'Recensioni',
    icon: 'nvt-icon-review',
    isOffered: () => true,
  },
  'energy-efficiency': {
    enableKey: 'energy_efficiency',
    screenName: 'energy-efficiency',
    title: 'Efficenza energetica',
    icon: 'nvt-icon-energy-efficiency',
    isOffered: product => isFilled(product.get('energyLabelImages')),
  },
};

export const detailKeys = Object.keys(details) as DetailKey[];

function isFilled(list?: unknown[]) {
  return Boolean(list?.length);
}
