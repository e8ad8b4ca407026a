import type { TemplateResult } from 'lit-html';
import { View } from '../../backbone';
import type { ViewStack } from '../../viewstack/ViewStack';
import { getContextOptions } from '../utils/getContextOptions';
import { BarView, type BarViewOptions, easeIn, easeOut, type Movement } from './BarView';
import './OsBarView.css';

/** Text is shown as text; mark-up comes as a view, an element or a template. */
export type BarContent = string | View | Node | TemplateResult;

export interface OsBarViewOptions extends BarViewOptions {
  /** The stack that the back button pops: by default that of the bar's state, or the root stack. */
  viewstack?: ViewStack;
  /** Goes back or closes. The side itself is the button: its icon needs an `aria-label`. */
  left?: BarContent;
  center?: BarContent;
  right?: BarContent;
  hideBackButton?: boolean;
  /** False leaves the tap to those who listen to "leftClick". */
  popViewOnBackButton?: boolean;
  pageAnimation?: 'push_left' | 'zoom_in';
  /** False puts a side in its place at once. */
  animateLeft?: boolean;
  animateCenter?: boolean;
  animateRight?: boolean;
}

/** Where the sides come from, in percent of their width. */
const startPositions = {
  [BarView.PUSH]: 40,
  [BarView.DETACH]: 0,
  [BarView.RESTORE]: -40,
  [BarView.POP]: 0,
};

/**
 * The standard bar: a way back, a title and the actions of the page.
 * Triggers "leftClick", "centerClick" and "rightClick" with the click event.
 */
export class OsBarView extends BarView {
  declare options: OsBarViewOptions;

  viewstack: ViewStack;
  readonly left = createSide('button', 'left-side');
  readonly center = createSide('div', 'center-side');
  readonly right = createSide('div', 'right-side');
  /** After a finger, the next animation starts from where it left the sides. */
  private isMovedByFinger = false;

  preinitialize() {
    super.preinitialize();
    this.events = {
      'click .left-side': 'onLeftSideClick',
      'click .center-side': 'onCenterSideClick',
      'click .right-side': 'onRightSideClick',
    };
  }

  constructor(options: OsBarViewOptions = {}) {
    super(options);
    this.setDefaultOptions(getContextOptions('OsBarView'), {
      hideBackButton: false,
      popViewOnBackButton: true,
      pageAnimation: 'push_left',
      animateLeft: true,
      animateCenter: true,
      animateRight: true,
    });
    this.viewstack = this.takeViewstack();

    this.debounce('onLeftSideClick');
    this.debounce('onCenterSideClick');
    this.debounce('onRightSideClick');
  }

  protected kitClass() {
    return 'ui-navigation-bar ui-ios-navigation-bar ui-os-navigation-bar';
  }

  onLeftSideClick(event: Event) {
    if (this.options.popViewOnBackButton) {
      event.preventDefault();
      event.stopPropagation();
      (document.activeElement as HTMLElement | null)?.blur(); // closes the keyboard
      this.viewstack.popView({ animated: true });
    }
    this.trigger('leftClick', event);
  }

  onCenterSideClick(event: Event) {
    this.trigger('centerClick', event);
  }

  onRightSideClick(event: Event) {
    this.trigger('rightClick', event);
  }

  showBackButton() {
    this.options.hideBackButton = false;
    requestAnimationFrame(() => this.updateBackButton());
  }

  hideBackButton() {
    this.options.hideBackButton = true;
    requestAnimationFrame(() => this.updateBackButton());
  }

  onRender(rendered: boolean) {
    if (rendered) return;
    this.updateBackButton();
    for (const side of ['left', 'center', 'right'] as const) {
      const content = this.options[side];
      if (content instanceof View) {
        this.addSubView(content.cid, content);
        content.render();
      }
      this.renderTemplate(content instanceof View ? content.el : content, this[side]);
      this.el.append(this[side]);
    }
  }

  move(percent: number, type: Movement, animated = false) {
    if (!this.rendered) return this;
    if (this.options.pageAnimation === 'zoom_in') this.moveZoomIn(percent, type, animated);
    else this.movePushLeft(percent, type, animated);
    return this;
  }

  /** The sides fade and slide: in from the right and out to the left, or back again. */
  private movePushLeft(percent: number, type: Movement, animated: boolean) {
    const shown = (type === BarView.PUSH ? easeIn : easeOut)(percent / 100);
    const distance = 40 * (1 - shown);
    const start = this.isMovedByFinger ? {} : { transform: slide(startPositions[type]) };
    const end = slide(type === BarView.POP ? distance : -distance);
    this.moveSides(animated, shown, start, { transform: end });
  }

  /** The sides only fade. */
  private moveZoomIn(percent: number, type: Movement, animated: boolean) {
    const isEntering = type === BarView.PUSH || type === BarView.RESTORE;
    const shown = animated ? Number(isEntering) : easeOut(percent / 100);
    this.moveSides(animated, shown, { opacity: isEntering ? '0' : '1' });
  }

  /** The sides start from where they stand, unless told otherwise. */
  private moveSides(animated: boolean, shown: number, start: Keyframe, end: Keyframe = {}) {
    const { duration, animateLeft, animateCenter, animateRight } = this.options;
    const place = (side: HTMLElement, isAnimated: boolean, opacity: number, easing: string) => {
      const { transform, opacity: oldOpacity } = side.style;
      const styles = { ...end, opacity: String(opacity) };
      Object.assign(side.style, styles);
      if (!isAnimated) return;
      side.animate([{ transform, opacity: oldOpacity, ...start }, styles], { duration, easing });
    };
    place(this.left, animated && animateLeft!, shown ** 2, 'ease-out');
    place(this.center, animated && animateCenter!, shown, 'ease');
    place(this.right, animated && animateRight!, shown ** 2, 'ease-out');

    if (animated) {
      setTimeout(() => {
        this.isMovedByFinger = false;
      }, duration);
    } else {
      this.isMovedByFinger = true;
    }
  }

  private updateBackButton() {
    this.left.hidden = this.options.hideBackButton!;
  }
}

/** The name that most screens use. */
export { OsBarView as IosBarView };

function createSide(tagName: 'button' | 'div', className: string) {
  const side = document.createElement(tagName);
  side.className = className;
  side.style.opacity = '0'; // until the bar's first movement
  return side;
}

function slide(percent: number) {
  return `translate3d(${percent}%, 0, 0)`;
}
