import { AppCollection, AppModel, ask } from '#framework';
import { type OwnedOptions, requireUser } from '../../account/models/requireUser';
import type { User } from '../../account/models/User';
import { getPictureAddress } from '../../catalogue/models/Images';

interface StickerRecord {
  code: string;
  format?: string;
  /** The path of the picture. */
  url: string;
}

/** A small picture for an entry of the wish list. */
export class Sticker extends AppModel<StickerRecord & { fullUrl?: string }> {
  preinitialize() {
    this.idAttribute = 'code';
  }
}

/** All stickers that there are. */
export class Stickers extends AppCollection<Sticker> {
  declare parent: User;

  preinitialize(_records?: object[], { parent }: OwnedOptions = {}) {
    this.parent = requireUser(parent, 'Stickers');
    this.model = Sticker;
  }

  url() {
    return this.parent.getResourceUrl('wishlist/stickers');
  }

  params() {
    return { fields: 'FULL' };
  }

  /** Triggers "firstFetchStickers" when they are there. */
  async load() {
    await ask(handlers => this.fetch({ network: 'stickers', ...handlers }));
    this.trigger('firstFetchStickers');
  }

  parse({ images = [] }: { images?: StickerRecord[] }) {
    return images.map(image => ({ ...image, fullUrl: getPictureAddress(image.url) ?? undefined }));
  }
}
