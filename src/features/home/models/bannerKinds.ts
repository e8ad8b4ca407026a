/** What the list of the home page has to know of a kind of banner. */
interface BannerKind {
  /** The server's names for it. */
  serverNames: string[];
  /** In the grid or, whatever that is like, in the column by itself. */
  place: 'grid' | 'column';
  /** What a banner of the grid can't be shown without. */
  needs?: 'backgroundImage' | 'product1';
  /** The title above each row of them. */
  heading?: string;
}

/**
 * Every kind of banner. A new one begins here: then it no longer compiles until `views/widgets.ts` says
 * what the home page builds for it.
 */
const kinds = {
  tabhero: { serverNames: ['TAB_HERO_COMPONENT'], place: 'column' },
  title: { serverNames: ['TITLE'], place: 'column' },
  timeline: { serverNames: ['TIMELINE_COMPONENT'], place: 'column' },
  nvt: { serverNames: ['NVT_COMPONENT'], place: 'column' },
  mosaic: { serverNames: ['MOSAIC_COMPONENT'], place: 'column', heading: 'Ispirati' },
  products_slider: {
    serverNames: ['PRODUCTSFROMCATEGORY', 'PRODUCTSFROMCOMPONENT'],
    place: 'grid',
    needs: 'product1',
    heading: 'Esplora',
  },
  image: { serverNames: ['IMAGE'], place: 'grid', needs: 'backgroundImage' },
  hero: { serverNames: ['HERO'], place: 'grid', needs: 'backgroundImage' },
  video: { serverNames: ['VIDEO'], place: 'grid', needs: 'product1' },
  product: { serverNames: ['PRODUCT'], place: 'grid', needs: 'product1' },
  slider: { serverNames: ['SLIDER'], place: 'grid' },
  favourite_store: { serverNames: ['STORE'], place: 'grid' },
  global_top_sellers: { serverNames: ['TOPSELLERS'], place: 'grid' },
  promotion: { serverNames: ['PROMOTIONS'], place: 'grid' },
  extra_discount: { serverNames: ['EXTRADISCOUNT'], place: 'grid' },
  flyer: { serverNames: ['FLYER'], place: 'grid' },
} satisfies Record<string, BannerKind>;

export type BannerType = keyof typeof kinds;

export const bannerKinds: Record<BannerType, BannerKind> = kinds;
