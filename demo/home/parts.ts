import { addHours, format } from 'date-fns';
import type {
  BannerRecord,
  MosaicBlock,
  NvtItem,
  TabHeroItem,
} from '../../src/features/home/models/BannerAttributes';
import { listProducts } from '../catalogue/assortment/catalogue.ts';
import { findCategory } from '../catalogue/assortment/categories.ts';
import { createProductRecord } from '../catalogue/assortment/productRecord.ts';
import type { Shape } from './scenes.ts';

/** The path of a picture with the best products of a category or a promotion. */
export const getPicture = (shape: Shape, code: string) => `/online/_ui/home/${shape}/${code}.png`;

/** The two most wanted products of a category or a promotion that are on offer. */
export function listOffers(code: string) {
  return listProducts(code)
    .filter(({ suggestedPrice, stock }) => suggestedPrice && stock === 'inStock')
    .slice(0, 2)
    .map(createProductRecord);
}

interface Hero extends Pick<TabHeroItem, 'title' | 'subtitle' | 'description'> {
  /** Of the category or promotion that it shows. */
  code: string;
  /** Where a tap on the picture leads. */
  link: string;
  /** Leads to the link, too, unless it names another one or `toProduct`. */
  button?: string;
  toProduct?: boolean;
}

/** An item of the big carousel on top. */
export function createHero({ code, link, button, toProduct, ...texts }: Hero): TabHeroItem {
  return {
    uid: `hero-${code}`,
    tabTitle: texts.title,
    ...texts,
    buttonLink: {
      visible: Boolean(button),
      linkName: button,
      external: !toProduct,
      url: toProduct ? undefined : link,
    },
    zelBannerComponent: {
      uid: `banner-${code}`,
      view: 'IMAGE',
      backgroundImage: { url: getPicture('wide', code), code: `${code}-wide` },
      backgroundFullImageMobile: { url: getPicture('tall', code), code: `${code}-tall` },
      product1: { code: listOffers(code)[0]!.code },
      replacingLink: link,
      colorText: '#2b2630',
    },
  };
}

/** Offers that end so many hours from now. */
export function createTimeline(title: string, offers: [code: string, hours: number][]) {
  const now = new Date();
  const writeDate = (hours: number) => format(addHours(now, hours), 'MM/dd/yyyy HH:mm:ss');
  return {
    uid: 'ultime-ore',
    title,
    timeLineEntries: offers.map(([code, hours]) => {
      const [product] = listOffers(code);
      return {
        uid: `offerta-${product!.code}`,
        product,
        startDate: writeDate(-24),
        endDate: writeDate(hours),
        promoExpired: hours < 0,
        canvasPrice: product!.price.formattedValue,
      };
    }),
  } satisfies BannerRecord;
}

/** The products of a category that are worth a look. */
export function createCategorySlider(code: string): BannerRecord {
  const [product1, product2] = listOffers(code);
  return {
    uid: `esplora-${code}`,
    compType: 'PRODUCTSFROMCATEGORY',
    mode: 'CATEGORY',
    ...createCell(1),
    category: { code, name: findCategory(code)!.name },
    categoryImage: `/online/_ui/categories/${code}.png`,
    product1,
    product2,
  };
}

/** A tile for each category: its picture leads there, and the eye on it to a product. */
export function createMosaicBlock(
  mosaicType: string,
  codes: [string, string?, string?],
  block: MosaicBlock = {},
): MosaicBlock {
  const [first, second, third] = codes;
  const getTile = (code?: string) => code && getPicture('tile', code);
  const getLink = (code?: string) => code && `/productlist/${code}`;
  return {
    uid: `mosaico-${codes.join('-')}`,
    mosaicType,
    image1Position: 'LEFT',
    image1: getTile(first),
    image2: getTile(second),
    image3: getTile(third),
    linkImage1: getLink(first),
    linkImage2: getLink(second),
    linkImage3: getLink(third),
    productPinImage1: { code: listOffers(first)[0]!.code },
    ...block,
  };
}

/** Tall pictures, each of which leads to its category. */
export function listIdeas(codes: string[]): NvtItem[] {
  return codes.map((code, index) => {
    const isDouble = index % 3 === 0;
    return {
      uid: `idea-${code}`,
      mediaMobile: getPicture(isDouble ? 'double' : 'card', code),
      link: `/productlist/${code}`,
      size: isDouble ? 'DOUBLE' : 'SINGLE',
    };
  });
}

/** A place of its own in the grid, as wide as the page. */
export function createCell(row: number, size = 'THREEXONE') {
  return { column: 'A', row, size };
}
