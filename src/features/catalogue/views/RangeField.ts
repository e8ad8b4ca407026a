import { html } from 'lit-html';
import { __, AppView, type BaseViewOptions, createElement } from '#framework';
import './RangeField.css';

interface Range {
  min: number;
  max: number;
  valueLow: number;
  valueHigh: number;
}

interface RangeFieldOptions extends BaseViewOptions {
  /** What stands before and after each value. */
  prefix?: string;
  suffix?: string;
  color?: string;
}

/** How long a moved handle must rest until it counts, in milliseconds. */
const REST = 500;

const ticks = Array.from(
  { length: 11 },
  (_, index) => html`<i class=${index % 5 ? 'small' : ''}></i>`,
);

/**
 * A slider with two handles over a model with `min`, `max`, `valueLow` and `valueHigh`. Triggers "slide" while a person moves one, and "change" with both values
 * when they have come to rest.
 */
export class RangeField extends AppView {
  declare options: RangeFieldOptions;

  private low = createHandle(__('Da'));
  private high = createHandle(__('A'));
  private announced: [number, number];
  private isSliding = false;
  private timer = 0;

  constructor(options: RangeFieldOptions) {
    super(options);
    this.setDefaultOptions({ prefix: '', suffix: '', color: '#000' });
    this.addEvents({ 'input input': 'onSlide', 'change input': 'onRelease' });
    this.listenTo(this.model, 'change:min change:max', this.updateValues);
    this.announced = this.getValue();
    this.updateValues();
  }

  addClass() {
    return 'ui-range-field';
  }

  onRender() {
    const { min, max } = this.getRange();
    const [low, high] = this.getValue();
    const share = (value: number) => (value - min) / (max - min);
    const middle = Math.floor((min + max) / 2);
    const style = `--low: ${share(low)}; --high: ${share(high)}; --color: ${this.options.color}`;
    this.low.ariaValueText = this.write(low);
    this.high.ariaValueText = this.write(high);
    const field = html`
      <p class="values" aria-hidden="true"><b>${this.write(low)}</b> <b>${this.write(high)}</b></p>
      <div class="slider" style=${style}>
        ${this.low}${this.high}
        <div class="ticks">${ticks}</div>
      </div>
      <p class="bounds" aria-hidden="true">
        <span>€ ${min}</span> <span>${middle > 0 ? `€ ${middle}` : ''}</span> <span>€ ${max}</span>
      </p>`;
    this.renderTemplate(field);
  }

  onDestroy() {
    super.onDestroy();
    clearTimeout(this.timer);
  }

  getValue(): [number, number] {
    return [this.low.valueAsNumber, this.high.valueAsNumber];
  }

  /** Puts the handles there, as far as the bounds allow. */
  setValue(low: number, high: number) {
    this.low.value = String(Math.min(low, high));
    this.high.value = String(Math.max(low, high));
    return this;
  }

  /** Shows the present values, and announces them when they rest. */
  updateLabels({ silent = false } = {}) {
    this.render();
    if (silent || this.isSliding) return;
    clearTimeout(this.timer);
    this.timer = window.setTimeout(() => this.triggerEvent(), REST);
  }

  /** Follows new bounds, unless a person is about to choose something else. */
  updateValues() {
    const { min, max, valueLow, valueHigh } = this.getRange();
    this.el.hidden = !(min < max);
    for (const handle of [this.low, this.high]) {
      handle.min = String(min);
      handle.max = String(max);
    }
    if (this.isSliding || this.timer) return;
    this.announced = this.setValue(valueLow, valueHigh).getValue();
    this.updateLabels({ silent: true });
  }

  /** Shows the values of the model again, whatever was about to be announced. */
  reset() {
    clearTimeout(this.timer);
    this.timer = 0;
    this.updateValues();
  }

  /** Announces new values at once. */
  triggerEvent() {
    clearTimeout(this.timer);
    this.timer = 0;
    const value = this.getValue();
    if (value.join() === this.announced.join()) return;
    this.announced = value;
    this.trigger('change', ...value);
  }

  /** One handle stops at the other. */
  onSlide({ target }: Event) {
    const { low, high } = this;
    if (low.valueAsNumber > high.valueAsNumber) {
      if (target === low) low.value = high.value;
      else high.value = low.value;
    }
    this.isSliding = true;
    clearTimeout(this.timer);
    this.trigger('slide');
    this.updateLabels();
  }

  onRelease() {
    this.isSliding = false;
    this.updateLabels();
  }

  private getRange() {
    return this.model.attributes as Range;
  }

  private write(value: number) {
    const { prefix, suffix } = this.options;
    return `€ ${prefix}${value}${suffix}`;
  }
}

function createHandle(label: string) {
  return createElement('input', { type: 'range', 'aria-label': label });
}
