import type { ProductRecord as FullProductRecord } from '../../catalogue/models/BannerProducts';
import type { Product } from '../../catalogue/models/Product';
import type { BannerType } from './bannerKinds';

/** The app knows the fields that the server leaves out. */
type ProductRecord = Partial<FullProductRecord>;

/** Width and height in columns and rows of the grid. */
export type BannerSize = '1x1' | '1x2' | '2x1' | '2x2' | '3x1' | '3x2';

/** A picture or a film on the host of the retailer's static content. */
export interface Media {
  url?: string;
  code?: string;
}

/** What the content catalogue says of any banner: which fields are there depends on its kind. */
interface BannerFields {
  uid?: string;
  /** The kind, in the words of the server. */
  compType?: string;
  /** Only a slider of products from a category has one. */
  mode?: string;
  /** The order of the banners that are as wide as the page. */
  position?: number;
  column?: string;

  title?: string;
  subtitle?: string;
  description?: string;
  text?: string;
  flagDarkText?: boolean;
  canvasCode?: string;
  category?: { code: string; name?: string };
  categoryImage?: string;
  videoUrl?: string;
  /** Where a tap leads. */
  appActionUrl?: string;
  /** What the share button hands on. */
  appShareUrl?: string;

  backgroundImage?: Media;
  image1?: Media;
  image2?: Media;
  image3?: Media;
  image4?: Media;
  image5?: Media;
  imageActionUrl1?: string;
  imageActionUrl2?: string;
  imageActionUrl3?: string;
  imageActionUrl4?: string;
  imageActionUrl5?: string;

  product1?: ProductRecord;
  product2?: ProductRecord;
  product3?: ProductRecord;

  tabHeroItems?: TabHeroItem[];
  nvtBanners?: NvtItem[];
  mosaicComponents?: MosaicBlock[];
  mosaicIndex?: number;
}

/** As the server sends it. */
export interface BannerRecord extends BannerFields {
  row?: number | string;
  size?: string;
  timeLineEntries?: TimelineEntryRecord[];
}

/** As the app keeps it. */
export interface BannerAttributes extends BannerFields {
  type?: BannerType;
  /** From 1. Not a number for a banner that has no place in the grid. */
  row: number;
  size?: BannerSize;
  timeLineEntries?: TimelineEntry[];
}

export interface TabHeroItem {
  uid?: string;
  tabTitle?: string;
  title?: string;
  subtitle?: string;
  description?: string;
  buttonLink?: { visible?: boolean; linkName?: string; external?: boolean; url?: string };
  zelBannerComponent?: HeroComponentAttributes;
}

export interface HeroComponentAttributes {
  code?: string;
  uid?: string;
  /** "VIDEO" marks a film: it stands in `backgroundImage`. */
  view?: string;
  backgroundImage?: Media;
  backgroundFullImageMobile?: Media;
  product1?: { code?: string };
  replacingLink?: string;
  buttonLink?: { url?: string };
  title?: string;
  /** A colour of CSS. */
  colorText?: string;
}

interface TimelineEntryFields {
  uid?: string;
  startDate?: string;
  endDate?: string;
  promoExpired?: boolean;
  alternativeProductImage?: string;
}

export interface TimelineEntryRecord extends TimelineEntryFields {
  product?: ProductRecord;
  /** The price of the offer: an amount, or a text such as "€ 121,45". */
  canvasPrice?: number | string;
}

export interface TimelineEntry extends TimelineEntryFields {
  product?: Product;
  canvasPrice?: number;
}

export interface NvtItem {
  uid?: string;
  mediaMobile?: string;
  link?: string;
  isExternalLink?: boolean;
  size?: string;
}

export interface MosaicBlock {
  uid?: string;
  mosaicType?: string;
  image1Position?: string;
  image1?: string;
  image2?: string;
  image3?: string;
  linkImage1?: string;
  linkImage2?: string;
  linkImage3?: string;
  linkPin1?: string;
  linkPin2?: string;
  linkPin3?: string;
  productPinImage1?: { code: string };
  productPinImage2?: { code: string };
  productPinImage3?: { code: string };
  ariaLabel?: string;
}
