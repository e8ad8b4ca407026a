import './restorePictures.css';

const FAILED = 'failed-picture';

/**
 * From now on a picture that can't be fetched leaves its place empty, where the browser would put a
 * sign, and is fetched again when the connection returns.
 */
export function restorePictures() {
  // These two events reach the document only on their way down.
  document.addEventListener('error', event => mark(event, true), { capture: true });
  document.addEventListener('load', event => mark(event, false), { capture: true });
  window.addEventListener('online', () => {
    for (const picture of document.querySelectorAll<HTMLImageElement>(`.${FAILED}[src]`)) {
      const { src } = picture;
      picture.src = src; // fetches it anew
    }
  });
}

function mark({ target }: Event, hasFailed: boolean) {
  if (target instanceof HTMLImageElement) target.classList.toggle(FAILED, hasFailed);
}
