import { ImageContainerView } from '#buttons';
import { type BaseView, device } from '#framework';
import { platform } from '#platform';
import { getStaticAddress } from '#shell';
import { ImageXHR } from './ImageXHR';

type Size = 'cover' | 'contain';

/** A picture for a banner, by its path on the host of static content. It ends with the banner. */
export function addPicture(banner: BaseView, path?: string, size?: Size) {
  return addFetchedPicture(banner, path && getStaticAddress(path), size);
}

/** A picture for a banner, by its whole address. On an iPhone the phone itself fetches it. */
export function addFetchedPicture(banner: BaseView, url?: string, size?: Size) {
  if (!url || !device.isIos() || !platform.httpClient) return addPictureAt(banner, url, size);
  const picture = createPicture(banner, { size });
  new ImageXHR({}, { url }).load(async file => {
    picture.setSource(await readDataAddress(file));
  });
  return picture.el;
}

/** Names a picture for screen readers. */
export function namePicture(picture: HTMLElement, name: string) {
  return Object.assign(picture, { role: 'img', ariaLabel: name });
}

/** A picture that the web view fetches on every device. */
export function addPictureAt(banner: BaseView, src?: string, size?: Size) {
  return createPicture(banner, { src, size }).el;
}

/** Drawn with the banner: a carousel loads the pictures that it finds in its slides. */
function createPicture(banner: BaseView, options: { src?: string; size?: Size }) {
  const picture = new ImageContainerView(options);
  banner.addSubView(picture.cid, picture);
  picture.renderNow();
  return picture;
}

function readDataAddress(file: Blob) {
  return new Promise<string>(resolve => {
    const reader = new FileReader();
    reader.onload = () => resolve(reader.result as string);
    reader.readAsDataURL(file);
  });
}
