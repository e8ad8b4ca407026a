import { ImageContainerView } from '../../buttons';
import type { BaseView } from '../../framework';
import { getStaticAddress } from '../../shell';

type Size = 'cover' | 'contain';

/** A picture for a banner, by its path on the host of static content. It ends with the banner. */
export function addPicture(banner: BaseView, path?: string, size?: Size) {
  return addPictureAt(banner, path && getStaticAddress(path), size);
}

/** The same for a whole address. */
export function addPictureAt(banner: BaseView, src?: string, size?: Size) {
  const picture = new ImageContainerView({ src, size });
  banner.addSubView(picture.cid, picture);
  return picture.render().el;
}
