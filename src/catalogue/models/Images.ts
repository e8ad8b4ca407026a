import { AppCollection, AppModel } from '../../framework';
import { getStaticUrl } from '../../shell';

/** Only "storeDetail" belongs to a store. */
type ImageFormat = 'product' | 'zoom' | 'thumbnail' | 'storeDetail';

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
  refill(records: ImageRecord[] = []) {
    this.reset(records.map(describeImage));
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

  getProduct(galleryIndex?: number) {
    return this.getFormat('product', galleryIndex);
  }

  getZoom(galleryIndex?: number) {
    return this.getFormat('zoom', galleryIndex);
  }

  getThumbnail(galleryIndex?: number) {
    return this.getFormat('thumbnail', galleryIndex);
  }

  getStoresImages(galleryIndex?: number) {
    return this.getFormat('storeDetail', galleryIndex);
  }

  private getFormat(format: ImageFormat, galleryIndex?: number) {
    return this.where(galleryIndex === undefined ? { format } : { format, galleryIndex });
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
  return path ? getStaticUrl(path) + path : null;
}
