/*
 * Turns a record of the content catalogue into a model that the page can lay out and draw. The
 * static helpers work on raw records, because the list asks for kind and height before a model
 * exists. While a model is built, parsing notes the source text, works out the kind, completes the
 * picture addresses and puts product models on the banner itself, beside the raw fields in its
 * attributes. The list later sorts by the place those attributes give.
 */
import { AppModel, device } from '#framework';
import { getStaticAddress } from '#shell';
import { Product } from '../../catalogue/models/Product';
import type {
  BannerAttributes,
  BannerRecord,
  BannerSize,
  HeroComponentAttributes,
  Media,
  TimelineEntry,
  TimelineEntryRecord,
} from './BannerAttributes';
import { type BannerType, bannerKinds } from './bannerKinds';

const types = Object.keys(bannerKinds) as BannerType[];

const pictures = [
  'backgroundImage',
  'image1',
  'image2',
  'image3',
  'image4',
  'image5',
] as const satisfies (keyof BannerRecord)[];

const products = ['product1', 'product2', 'product3'] as const;

/** One entry of the home page. */
export class Banner extends AppModel<BannerAttributes> {
  // Agreed names. A new kind needs none.
  static readonly BANNER_TYPE_IMAGE = 'image';
  static readonly BANNER_TYPE_HERO = 'hero';
  static readonly BANNER_TYPE_VIDEO = 'video';
  static readonly BANNER_TYPE_PRODUCT = 'product';
  static readonly BANNER_TYPE_PRODUCTS_SLIDER = 'products_slider';
  static readonly BANNER_TYPE_FAVOURITE_STORE = 'favourite_store';
  static readonly BANNER_TYPE_GLOBAL_TOP_SELLERS = 'global_top_sellers';
  static readonly BANNER_TYPE_EXTRA_DISCOUNT = 'extra_discount';
  static readonly BANNER_TYPE_PROMOTION = 'promotion';
  static readonly BANNER_TYPE_SLIDER = 'slider';
  static readonly BANNER_TYPE_FLYER = 'flyer';
  static readonly BANNER_TITLE = 'title';
  static readonly BANNER_TAB_HERO_COMPONENT = 'tabhero';
  static readonly BANNER_TIMELINE_COMPONENT = 'timeline';
  static readonly BANNER_TAB_MOSAIC_COMPONENT = 'mosaic';
  static readonly BANNER_NVT_COMPONENT = 'nvt';

  // Agreed names:
  static readonly BANNER_SIZE_1X1 = '1x1';
  static readonly BANNER_SIZE_1X2 = '1x2';
  static readonly BANNER_SIZE_2X1 = '2x1';
  static readonly BANNER_SIZE_2X2 = '2x2';
  static readonly BANNER_SIZE_3X1 = '3x1';
  static readonly BANNER_SIZE_3X2 = '3x2';
  /** The one size that every banner has on phones. */
  static readonly BANNER_SMARTPHONE = 'smartphone';

  static readonly BANNER_FIRST_COLUMN = 'A';
  static readonly BANNER_SECOND_COLUMN = 'B';
  static readonly BANNER_THIRD_COLUMN = 'C';

  /** The sizes, by the server's names for them. */
  static readonly sizeMap: Readonly<Record<string, BannerSize>> = {
    ONEXONE: '1x1',
    ONEXTWO: '1x2',
    TWOXONE: '2x1',
    TWOXTWO: '2x2',
    THREEXONE: '3x1',
    THREEXTWO: '3x2',
  };

  /**
   * `declare` matters: a real class field would be initialised after the base constructor, and so
   * wipe what `parse` has put here during construction.
   */
  declare product1?: Product;
  declare product2?: Product;
  declare product3?: Product;

  /** What the server has said, word by word: two banners with the same show the same. */
  declare source: string;

  /**
   * A mode wins over the server's name, so a record with a mode and no `compType` is still a
   * slider of products. An unknown name gives undefined.
   */
  static getTypeFromJSON({ mode, compType = '' }: BannerRecord): BannerType | undefined {
    if (mode) return 'products_slider';
    return types.find(type => bannerKinds[type].serverNames.includes(compType));
  }

  /** In rows of the grid. */
  static getBannerHeightFromSize(serverSize?: string) {
    const size = readSize(serverSize);
    return size && Number(size.at(-1));
  }

  preinitialize() {
    this.idAttribute = 'uid';
  }

  parse(record: BannerRecord): BannerAttributes {
    // Taken after the list has closed its gaps: a banner that moved to another row has another
    // source.
    this.source = JSON.stringify(record);
    const type = Banner.getTypeFromJSON(record);
    // The rest pattern makes a copy, so the changes and deletions below leave the record's own
    // fields alone.
    const { timeLineEntries, ...fields } = super.parse(record) as BannerRecord;
    for (const name of pictures) fields[name] = addHost(fields[name]);
    // These kinds keep the first product there is: with `product3` alone, it becomes `product1`.
    // This must come before the loop, which would otherwise build models for the others too.
    if (type === 'hero' || type === 'video') {
      fields.product1 = fields.product1 ?? fields.product2 ?? fields.product3;
      delete fields.product2;
      delete fields.product3;
    }
    for (const name of products) {
      const product = fields[name];
      if (product) this[name] = new Product(product, { parse: true });
    }
    return {
      ...fields,
      type,
      row: Number(fields.row),
      size: readSize(fields.size),
      timeLineEntries: Array.isArray(timeLineEntries)
        ? timeLineEntries.filter(Boolean).map(readEntry)
        : undefined,
    };
  }

  /** From 1. */
  getColumnAsNumber() {
    const { column } = this.attributes;
    const { BANNER_FIRST_COLUMN, BANNER_SECOND_COLUMN, BANNER_THIRD_COLUMN } = Banner;
    const columns = [BANNER_FIRST_COLUMN, BANNER_SECOND_COLUMN, BANNER_THIRD_COLUMN] as string[];
    // "B" has index 1 and gives 2. An unknown column has index -1, which adds up to 0 and so
    // becomes undefined.
    return columns.indexOf(column ?? '') + 1 || undefined;
  }

  /** Orders the banners. It is not a number for one without a place in the grid. */
  getPosition() {
    // Column A in row 2 and column B in row 1 both give 3; the stable sort leaves such a pair in
    // the order it came.
    return this.get('row') + (this.getColumnAsNumber() ?? Number.NaN);
  }
}

/** A banner of the big carousel on top, as far as it chooses its picture. */
export class HeroComponent extends AppModel<HeroComponentAttributes> {
  preinitialize() {
    this.idAttribute = 'code';
  }

  getBackgroundUrl() {
    const { backgroundImage, backgroundFullImageMobile } = this.attributes;
    const url = (device.isTablet() ? backgroundImage : backgroundFullImageMobile)?.url;
    return url ? getStaticAddress(url) : '';
  }
}

function readSize(size = '') {
  // The check for own keys keeps a text such as "constructor" from finding something inherited.
  return Object.hasOwn(Banner.sizeMap, size) ? Banner.sizeMap[size] : undefined;
}

function addHost(picture?: Media) {
  return picture?.url ? { ...picture, url: getStaticAddress(picture.url) } : picture;
}

function readEntry({ product, canvasPrice, ...entry }: TimelineEntryRecord): TimelineEntry {
  return {
    ...entry,
    canvasPrice: typeof canvasPrice === 'string' ? readAmount(canvasPrice) : canvasPrice,
    product: product && new Product(product, { parse: true }),
  };
}

/** The amount in "€ 1.234,50" or in "1234.5". */
function readAmount(price: string) {
  // "€ 1.234,50" loses its sign, then the dot before exactly three digits, and ends as 1234.5. The
  // dot in "1234.5" stays. Without a digit the result is not a number.
  const digits = price.replace(/^\D+/, '').replace(/\.(?=\d{3}(?!\d))/g, '');
  return Number.parseFloat(digits.replace(',', '.'));
}
