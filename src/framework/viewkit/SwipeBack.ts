import { device } from '../device';
import { BarView } from './navigations/BarView';
import type { PageView } from './PageView';

/** A finger that came down at the left edge. */
interface Swipe {
  identifier: number;
  startX: number;
  startY: number;
  startTime: number;
  /** Whether the page goes along. Nobody knows before the finger moves. */
  isFollowed?: boolean;
}

/** A thumb goes in an arc: up to here, in pixels, a steep way may still become a swipe. */
const SCROLL_DISTANCE = 40;

/** Lets a finger push a page away from the left edge; the page below and the bars go along. */
export class SwipeBack {
  private swipe?: Swipe;
  private listeners = new AbortController();

  constructor(private page: PageView) {
    page.el.addEventListener('touchstart', event => this.startSwipe(event), { passive: true });
  }

  /** The page goes its own way from here on. */
  stop() {
    this.listeners.abort();
  }

  private startSwipe(event: TouchEvent) {
    const { identifier, pageX, pageY } = event.changedTouches[0]!;
    if (this.swipe || !this.isOnTop() || !this.isInBand(pageX, pageY)) return;
    this.swipe = { identifier, startX: pageX, startY: pageY, startTime: event.timeStamp };

    this.listeners = new AbortController();
    const { signal } = this.listeners;
    const onMove = (move: TouchEvent) => this.followFinger(move);
    const onEnd = (end: TouchEvent) => this.releasePage(end);
    document.addEventListener('touchmove', onMove, { signal, capture: true, passive: true });
    document.addEventListener('touchend', onEnd, { signal });
    document.addEventListener('touchcancel', onEnd, { signal });
  }

  private followFinger(event: TouchEvent) {
    const swipe = this.swipe!;
    const finger = findFinger(event, swipe);
    if (!finger) return;
    const x = finger.pageX - swipe.startX;
    const y = finger.pageY - swipe.startY;
    if (swipe.isFollowed === undefined) this.judgeDirection(x, y);
    if (!this.swipe?.isFollowed) return;

    event.stopPropagation(); // a carousel on the page stays still
    const { width } = device.getViewport();
    const distance = Math.min(Math.max(x, 0), width);
    this.moveNeighbours(100 - Math.round((1000 * distance) / width) / 10, false);
    this.page.drag(distance);
  }

  private judgeDirection(x: number, y: number) {
    const { swipeBackDirection, swipeBackClassName } = this.page.options;
    const [along, across] = swipeBackDirection === 'horizontal' ? [x, y] : [y, x];
    if (Math.abs(across) > Math.abs(along)) {
      if (Math.abs(across) > SCROLL_DISTANCE) this.endSwipe();
      return;
    }
    this.swipe!.isFollowed = along > 0;
    this.page.pageStatus = 'moving';
    this.page.el.classList.add(swipeBackClassName!);
  }

  private releasePage(event: TouchEvent) {
    const { startX, startTime, isFollowed } = this.swipe!;
    const finger = findFinger(event, this.swipe!);
    if (!finger) return;
    this.listeners.abort();
    if (isFollowed === undefined) {
      this.endSwipe();
      return;
    }

    const { page } = this;
    const { swipeBackVelocityLimit, duration } = page.options;
    const speed = Math.abs(finger.pageX - startX) / (event.timeStamp - startTime) || 0.1;
    const isPushed =
      speed >= swipeBackVelocityLimit! || finger.pageX > device.getViewport().width / 2;
    const isGone = isPushed && this.isOnTop();
    page.pageStatus = 'normal';
    this.moveNeighbours(isGone ? 0 : 100, true);
    if (isGone) page.viewstack.popView(page, { animated: true });
    else page.movePushLeft(100, BarView.RESTORE, true);
    setTimeout(() => this.endSwipe(), duration);
  }

  /** Lets the next swipe begin. */
  private endSwipe() {
    this.listeners.abort();
    this.swipe = undefined;
    this.page.el.classList.remove(this.page.options.swipeBackClassName!);
  }

  /** Another page may have come in over the finger: then the neighbours are its own. */
  private moveNeighbours(percent: number, animated: boolean) {
    if (!this.isOnTop()) return;
    this.page.getNavigationView()?.onSwipeBack(percent, animated);
    this.page.viewstack.onSwipeBack(percent, animated);
  }

  private isOnTop() {
    return this.page.viewstack.getView() === this.page;
  }

  private isInBand(x: number, y: number) {
    const {
      swipeBackBoundaryLeft: left = 0,
      swipeBackBoundaryTop: top = 0,
      swipeBackBoundaryWidth: width = 0,
      swipeBackBoundaryHeight: height = device.getViewport().height,
    } = this.page.options;
    return x >= left && x <= left + width && y >= top && y <= top + height;
  }
}

/** The other hand may touch the page too. */
function findFinger({ changedTouches }: TouchEvent, { identifier }: Swipe) {
  return [...changedTouches].find(touch => touch.identifier === identifier);
}
