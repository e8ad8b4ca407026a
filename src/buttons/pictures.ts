import { BLANK_PICTURE } from '#framework';

/** A picture that is fetched when it comes near. */
export function createPicture(className = '') {
  const picture = new Image();
  picture.className = className;
  picture.alt = '';
  picture.loading = 'lazy';
  picture.hidden = true; // until it has an address
  picture.onerror = () => showPicture(picture, null); // the next drawing tries again
  return picture;
}

/** Takes the old picture away first: it would stay until the new one has come. */
export function showPicture(picture: HTMLImageElement, address?: string | null) {
  const source = address || BLANK_PICTURE;
  if (source === (picture.getAttribute('src') ?? BLANK_PICTURE)) return;
  picture.removeAttribute('src');
  picture.hidden = !address;
  picture.src = source;
}
