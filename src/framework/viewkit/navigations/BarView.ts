import { BaseView, type BaseViewOptions } from '../BaseView';
import { cubicBezier } from '../utils/cubicBezier';
import { requestNextAnimationFrame } from '../utils/frames';
import './BarView.css';

/** What happens to a bar or a page that moves: one of the constants of `BarView`. */
export type Movement = 0 | 1 | 2 | 4;

export interface BarViewOptions extends BaseViewOptions {
  /** Of the bar's movements, in milliseconds. */
  duration?: number;
}

/** How visible a bar is along its way in, and along its way out. */
export const easeIn = cubicBezier(0.01, 0.69, 0.36, 1);
export const easeOut = cubicBezier(0.81, 0.09, 0.1, 0.6);

/** The base of the bars that stand above a page and move in step with it. */
export class BarView extends BaseView {
  /** It enters. */
  static readonly PUSH = 0;
  /** Another one covers it. */
  static readonly DETACH = 1;
  /** It is uncovered. */
  static readonly RESTORE = 2;
  /** It leaves. */
  static readonly POP = 4;

  declare options: BarViewOptions;

  constructor(options: BarViewOptions = {}) {
    super(options);
    this.setDefaultOptions({ duration: 300 });
  }

  protected kitClass() {
    return 'ui-navigation-bar';
  }

  /** Fades a part of the bar: in step with a finger, and in an animation to either end. */
  protected fade({ style }: HTMLElement, percent: number, type: Movement) {
    const isEntering = type === BarView.PUSH || type === BarView.RESTORE;
    const opacity = (isEntering ? easeIn : easeOut)(percent / 100);
    const isAtEnd = opacity === 0 || opacity === 1;
    const show = () => {
      style.opacity = String(opacity);
    };
    style.transition = isAtEnd ? `opacity ${this.options.duration}ms` : '';
    if (isAtEnd) requestNextAnimationFrame(show);
    else show();
  }

  /** Shows the bar to `percent`: 100 is in place, 0 is gone. A plain bar doesn't move. */
  move(_percent: number, _type: Movement, _animated?: boolean) {
    return this;
  }
}
