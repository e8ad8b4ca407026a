import type { Model } from '../../backbone';
import { requestNextAnimationFrame } from '../utils/frames';
import type { ListView } from './ListView';

/** How far a finger may stray, in pixels, while its row stays pressed. */
const TAP_RADIUS = 20;

/** Shows the row under the finger as pressed and hands taps to the list's `onSelectItem`. */
export function followTaps<Item extends Model>(list: ListView<Item>) {
  const { touchActiveClassName } = list.options;
  let pressedRow: HTMLElement | undefined;
  let start = { pageX: 0, pageY: 0 };
  let isSelecting = false;

  const press = (event: PointerEvent) => {
    release();
    if (!list.onSelectItem) return;
    pressedRow = list.findItemView(event.target as Element)?.el;
    start = event;
    requestAnimationFrame(() => pressedRow?.classList.add(touchActiveClassName));
  };

  const release = () => {
    pressedRow?.classList.remove(touchActiveClassName);
    pressedRow = undefined;
  };

  const releaseStray = ({ pageX, pageY }: PointerEvent) => {
    const distance = Math.max(Math.abs(pageX - start.pageX), Math.abs(pageY - start.pageY));
    if (distance > TAP_RADIUS) release();
  };

  const select = ({ target }: MouseEvent) => {
    const element = target as Element;
    const view = list.findItemView(element);
    if (!view || !list.onSelectItem || isSelecting || list.isRefreshing()) return;
    isSelecting = true;
    list.onSelectItem({ view, element }, () => {
      isSelecting = false;
    });
  };

  const { el } = list;
  el.addEventListener('pointerdown', press);
  el.addEventListener('pointermove', releaseStray);
  el.addEventListener('pointercancel', release); // the list begins to scroll
  // Two frames later, so that even a quick tap is seen.
  el.addEventListener('pointerup', () => requestNextAnimationFrame(release));
  el.addEventListener('click', select);
}
