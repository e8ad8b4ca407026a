/*
 * Makes one product for each unusual case that the app must cope with, such as a missing picture,
 * a zero price or a very long title. Each starts as a generated product of its kind and is then
 * changed in two ways: in its own data, from which records are computed, or in the finished
 * records. Some cases borrow addresses or pictures from the ordinary products, so those must be
 * made first.
 */
import type { ProductAttributes } from '../../../src/features/catalogue/models/ProductAttributes';
import { getPicturePath, getWebPath } from './baseRecord.ts';
import type { Department } from './kinds.ts';
import { makeProduct } from './makeProduct.ts';
import { isInCategory, type Product } from './product.ts';

interface RareProduct {
  /** The code of its kind. */
  kind: string;
  /** What it is like, unlike others of its kind. */
  product?: Partial<Product>;
  /** What its records say instead. */
  record?: Partial<ProductAttributes>;
}

/**
 * The undefined values are needed: spread over a generated product, they remove prices that it may
 * have drawn. The crossed-out mark has to go with them, as it requires a suggested price.
 */
const noDiscount = { suggestedPrice: undefined, priorPrice: undefined, isCrossedOut: false };

const longTitle =
  'Nubelo Onda 9 Notebook 16 pollici con processore a dodici core, 32 GB di memoria, disco da 1 TB, ' +
  'tastiera italiana retroilluminata, lettore di impronte, borsa imbottita e mouse senza fili inclusi nel prezzo';

/**
 * What a shop has few of, for whoever tries out the app. A search for "raro" lists them all, and
 * "/#product/RAROPREZZO" opens one.
 */
const listRareProducts = (others: Product[]): Record<string, RareProduct> => ({
  RAROPREZZO: { kind: 'C6101', product: { price: 0, ...noDiscount } },
  RAROFOTO: {
    kind: 'C4101',
    record: { imageUrl: undefined, picture: undefined, thumb: undefined, images: [] },
  },
  RAROCATEGORIA: {
    kind: 'C7401',
    record: { mainCategory: undefined, categories: undefined, categoryNames_it: undefined },
  },
  RAROPREORDINE: {
    kind: 'C8101',
    product: { preOrderUntil: '2099-12-24T00:00:00.000Z', stock: 'inStock', ...noDiscount },
  },
  RAROESAURITO: { kind: 'C3101', product: { stock: 'outOfStock' } },
  RARONEGOZIO: { kind: 'C6302', record: { storeService: true } },
  RAROABBINATA: {
    kind: 'C1402',
    product: { stock: 'inStock' },
    record: {
      urlProductSellableOnlyOnBundleAPP: `{origin}/online${getWebPath(findOfKind(others, 'C1401'))}`,
    },
  },
  RAROREGALO: {
    kind: 'C8A01',
    record: {
      freePromoHtml: `
        <a href="/caffe-in-regalo" style="display: block">
          <img src="/online/_ui/banners/caffe_in_regalo.png" alt="100 caffè in regalo">
        </a>
        <p class="mobile-hide">Solo sul sito</p>`,
      urlForFreePromoHtml: '/caffe-in-regalo',
    },
  },
  RAROGALLERIA: { kind: 'C3303', record: listPictures(others, 'C3303', 30) },
  RAROTITOLO: { kind: 'C1101', product: { title: longTitle } },
  RAROETICHETTA: { kind: 'C2103', record: { energyLabelImages: [] } },
});

/**
 * Expects the ordinary products in the order of the tables, before they are sorted by popularity.
 * A borrowed address therefore belongs to the first product made of that kind.
 */
export function makeRareProducts(departments: Department[], others: Product[]): Product[] {
  const places = departments.flatMap(department =>
    department.groups.flatMap(group => group.kinds.map(kind => ({ department, group, kind }))),
  );
  // The shared index 999 keeps seeds and barcodes apart from those of ordinary products, but two
  // rare products of one kind would get the same barcode. A known code marks a product as having a
  // 3-D model, so that is taken back afterwards. The case's own changes come after the defaults
  // and can override them. A kind that is in no department makes this fail.
  return Object.entries(listRareProducts(others)).map(([code, { kind, product, record }]) => ({
    ...makeProduct(places.find(place => place.kind.code === kind)!, 999, code),
    has3dModel: false,
    popularity: 0, // last in all lists
    ...product,
    record,
  }));
}

/**
 * Fills one gallery with the main pictures of many products of a kind. Thirty pictures in three
 * formats make 90 entries, with gallery indices 0 to 29; a kind with fewer products gives a
 * shorter gallery.
 */
function listPictures(products: Product[], kind: string, count: number) {
  const paths = products
    .filter(product => isInCategory(product, kind))
    .map(product => getPicturePath(product));
  const formats = ['product', 'zoom', 'thumbnail'] as const;
  return {
    picture: { url: paths[0] },
    thumb: { url: paths[0] },
    images: paths
      .slice(0, count)
      .flatMap((url, galleryIndex) => formats.map(format => ({ url, format, galleryIndex }))),
  };
}

/**
 * The kind must have at least one product, as callers use the result without checking it.
 */
function findOfKind(products: Product[], kind: string) {
  return products.find(product => isInCategory(product, kind))!;
}
