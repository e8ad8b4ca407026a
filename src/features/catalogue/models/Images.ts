import { AppCollection, AppModel } from '#framework';
import { getStaticAddress } from '#shell';

/** What a picture is meant for. Only "storeDetail" belongs to a store. */
type ImageFormat =
  | 'product'
  | 'zoom'
  | 'thumbnail'
  | 'storeDetail'
  | 'search'
  | 'searchPreview'
  | 'searchCarousel'
  | 'productCarousel'
  | 'cartIcon'
  | 'eBayProduct';

/** A picture as the server describes it. */
export interface ImageRecord {
  /** The path. */
  url: string;
  format?: ImageFormat;
  /** The place in the gallery, from 0. */
  galleryIndex?: number;
}

interface ImageAttributes extends ImageRecord {
  /** Format and place, such as "zoom0": there is one picture for each. */
  code?: string;
  /** The whole address. */
  url: string;
  /** The path on the server. */
  _url: string;
}

export class Image extends AppModel<ImageAttributes> {
  preinitialize() {
    this.idAttribute = 'code';
  }
}

/** The pictures of a product or of a store. */
export class Images extends AppCollection<Image> {
  preinitialize() {
    this.model = Image;
  }

  /** Takes these pictures in place of the present ones. */
  refill(records?: ImageRecord[]) {
    this.reset(Array.isArray(records) ? records.map(describeImage) : []);
  }

  /**
   * Lets pictures stand in, at the front, for those that the gallery lacks in these formats. Their
   * places are below 0.
   */
  addTemporary(paths: string[], formats: ImageFormat[]) {
    const missing = paths.filter(
      path => !formats.some(format => this.findWhere({ _url: path, format })),
    );
    missing.forEach((url, index) => {
      const records = formats.map(format => ({ url, format, galleryIndex: -1 - index }));
      this.add(records.map(describeImage), { at: 0 });
    });
  }

  // Agreed names. Each gives the pictures of one format, at one place of the gallery or at all of
  // them.
  getProduct(galleryIndex?: number | null) {
    return this.getFormat('product', galleryIndex);
  }

  getZoom(galleryIndex?: number | null) {
    return this.getFormat('zoom', galleryIndex);
  }

  getThumbnail(galleryIndex?: number | null) {
    return this.getFormat('thumbnail', galleryIndex);
  }

  getStoresImages(galleryIndex?: number | null) {
    return this.getFormat('storeDetail', galleryIndex);
  }

  getSearch(galleryIndex?: number | null) {
    return this.getFormat('search', galleryIndex);
  }

  getSearchPreview(galleryIndex?: number | null) {
    return this.getFormat('searchPreview', galleryIndex);
  }

  getSearchCarousel(galleryIndex?: number | null) {
    return this.getFormat('searchCarousel', galleryIndex);
  }

  getProductCarousel(galleryIndex?: number | null) {
    return this.getFormat('productCarousel', galleryIndex);
  }

  getCartIcon(galleryIndex?: number | null) {
    return this.getFormat('cartIcon', galleryIndex);
  }

  getEbay(galleryIndex?: number | null) {
    return this.getFormat('eBayProduct', galleryIndex);
  }

  private getFormat(format: ImageFormat, galleryIndex?: number | null) {
    return this.where(galleryIndex == null ? { format } : { format, galleryIndex });
  }
}

function describeImage(record: ImageRecord): ImageAttributes {
  const { url, format, galleryIndex } = record;
  const hasPlace = format !== undefined && galleryIndex !== undefined;
  return {
    ...record,
    code: hasPlace ? format + galleryIndex : undefined,
    url: getPictureAddress(url)!,
    _url: url,
  };
}

/** The address of a picture, for its path on the server. */
export function getPictureAddress(path?: string) {
  return path ? getStaticAddress(path) : null;
}
