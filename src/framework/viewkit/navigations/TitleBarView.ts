import { html, type TemplateResult } from 'lit-html';
import { BarView, type BarViewOptions, type Movement } from './BarView';

export interface TitleBarViewOptions extends BarViewOptions {
  /** Text is shown as text; mark-up comes as an element or a template. */
  title?: string | Node | TemplateResult;
}

/** A bar with nothing but a title in its centre, which fades in and out. */
export class TitleBarView extends BarView {
  declare options: TitleBarViewOptions;

  constructor(options: TitleBarViewOptions = {}) {
    super(options);
    this.el.style.opacity = '0';
  }

  protected kitClass() {
    return 'ui-navigation-bar ui-title-navigation-bar';
  }

  onRender(rendered: boolean) {
    if (rendered) return;
    this.renderTemplate(html`<div class="navigation-bar-title">${this.options.title}</div>`);
  }

  move(percent: number, type: Movement) {
    this.fade(this.el, percent, type);
    return this;
  }
}
