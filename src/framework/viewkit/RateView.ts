import { html } from 'lit-html';
import { __ } from '../translate';
import { BaseView, type BaseViewOptions } from './BaseView';
import './RateView.css';

export interface RateViewOptions extends BaseViewOptions {
  min: number;
  max: number;
  /** A number, or a text that holds one. */
  rate: number | string;
  /** Whether a tap on a star gives that many. */
  edit: boolean;
  /** The texts of the stars, under the drawn ones. */
  chars: Record<Star, string>;
}

type Star = 'empty' | 'half' | 'full';

/** A rating as a row of stars. */
export class RateView extends BaseView {
  declare options: RateViewOptions;

  constructor(options: Partial<RateViewOptions> = {}) {
    super(options);
    const defaults: Partial<RateViewOptions> = {
      min: 1,
      max: 5,
      rate: 0,
      edit: false,
      chars: { empty: '', half: '', full: '' },
    };
    this.setDefaultOptions(defaults);
  }

  protected kitClass() {
    return 'ui-rate';
  }

  value() {
    return Number.parseFloat(String(this.options.rate));
  }

  update(rate?: number | string | null) {
    if (rate === undefined || rate === null) return this;
    this.options.rate = rate;
    return this.render();
  }

  onRender() {
    const { min, max, edit, chars } = this.options;
    const rate = this.value();
    const stars = Array.from({ length: max - min + 1 }, (_, index) => {
      const value = min + index;
      const star = getStar(value, rate);
      return html`<span class=${star} @click=${() => edit && this.update(value)}>${chars[star]}</span>`;
    });
    this.el.role = 'img';
    this.el.ariaLabel = __('%s su %s', rate, max);
    this.renderTemplate(stars);
  }
}

function getStar(value: number, rate: number): Star {
  if (value <= rate) return 'full';
  return value - 1 < rate ? 'half' : 'empty';
}
