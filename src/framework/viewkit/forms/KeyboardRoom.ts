import type { FormView } from './FormView';

/**
 * Keeps a field of a form above the soft keyboard. What its scroll area can't scroll, the form's
 * container slides up.
 */
export class KeyboardRoom {
  /** By how many pixels the container is slid up. */
  shift = 0;
  private timer = 0;

  constructor(
    private form: FormView,
    private container: HTMLElement,
  ) {
    container.style.transition = 'transform 300ms';
  }

  /** Puts a control `scrollPan` below the top of its scroll area. */
  raise(control: Element, scroller: HTMLElement) {
    const target = this.measureTop(control, scroller) - this.form.options.scrollPan!;
    const end = scroller.scrollHeight - scroller.clientHeight;
    this.form.scrollToElement(scroller, Math.min(target, end));
    this.slide(Math.max(target - end, 0));
  }

  /** The form stays where it is. */
  keep() {
    clearTimeout(this.timer);
  }

  /** Slides back, unless another field takes the focus at once or the mouse presses a button. */
  leave() {
    this.keep();
    this.timer = window.setTimeout(() => {
      if (this.form.el.matches(':active')) this.leave();
      else this.slide(0);
    }, 100);
  }

  slide(shift: number) {
    if (shift === this.shift) return;
    this.shift = shift;
    this.container.style.transform = shift ? `translateY(${-shift}px)` : '';
    this.form.trigger('form:transition', shift > 0);
  }

  /** How far a control is from the start of its scroll area when the form isn't slid up. */
  measureTop(control: Element, scroller: HTMLElement) {
    const slid = new DOMMatrix(getComputedStyle(this.container).transform).m42;
    const top = control.getBoundingClientRect().top - slid;
    return top - scroller.getBoundingClientRect().top + scroller.scrollTop;
  }
}
