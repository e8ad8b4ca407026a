import { html } from 'lit-html';
import { __, AppView, type BaseViewOptions, TextField } from '#framework';
import type { Facet } from '../models/Facets';
import { RangeField } from './RangeField';
import './FacetsPriceView.css';

interface FacetsPriceViewOptions extends BaseViewOptions<Facet> {
  model: Facet;
  label: string;
  color: string;
}

/** How long a typed bound waits for further digits, in milliseconds. */
const TYPING_PAUSE = 450;

/** Narrows a list by price: with a slider, or by typing the bounds. Triggers "change" with both. */
export class FacetsPriceView extends AppView<Facet> {
  declare options: FacetsPriceViewOptions;
  declare model: Facet;

  private range: RangeField;
  private min = createBound('price-min', __('Da'));
  private max = createBound('price-max', __('A'));
  private timer = 0;

  constructor(options: FacetsPriceViewOptions) {
    super(options);
    this.range = new RangeField({ model: this.model, color: options.color });
    this.addSubView('min', this.min).addSubView('max', this.max).addSubView('range', this.range);
    this.addEvents({
      'input [data-field]': 'onType',
      'keyup [data-field]': 'onKeyUp',
      'focusout [data-field]': 'updateRange',
    });
    this.listenTo(this.range, 'slide', this.clearBounds);
    this.listenTo(this.range, 'change', (low, high) => this.trigger('change', low, high));
  }

  addClass() {
    return 'facets-price';
  }

  onRender(rendered: boolean) {
    if (rendered) return;
    const { range, min, max } = this;
    const views = [range, min, max].map(view => view.render().el);
    this.el.role = 'group';
    this.el.ariaLabel = this.options.label;
    this.renderTemplate(html`<h2>${this.options.label}</h2>${views}`);
  }

  onDestroy() {
    super.onDestroy();
    clearTimeout(this.timer);
  }

  /** Moves the slider to the typed bounds, once the shopper has stopped typing. */
  updateRange() {
    clearTimeout(this.timer);
    this.timer = window.setTimeout(() => this.takeBounds(), TYPING_PAUSE);
  }

  /** Forgets what was typed and shows the range in force. */
  reset() {
    this.clearBounds();
    this.range.reset();
  }

  /** Announces at once what is still waiting for its pause. */
  settle() {
    this.takeBounds();
    this.range.triggerEvent();
  }

  /** Of "900" a "9" comes first: below the other bound it is none yet. */
  onType() {
    const [low, high] = this.readBounds();
    if (low > high) clearTimeout(this.timer);
    else this.updateRange();
  }

  onKeyUp({ key }: KeyboardEvent) {
    if (key === 'Enter') this.updateRange();
  }

  private takeBounds() {
    clearTimeout(this.timer);
    if (!this.min.getValue() && !this.max.getValue()) return;
    this.range.setValue(...this.readBounds()).updateLabels();
  }

  /** An empty field stands for the bound in force. */
  private readBounds(): [number, number] {
    const { valueLow, valueHigh } = this.model.attributes;
    return [Number(this.min.getValue() || valueLow), Number(this.max.getValue() || valueHigh)];
  }

  private clearBounds() {
    clearTimeout(this.timer);
    this.min.clear();
    this.max.clear();
  }
}

function createBound(field: string, placeholder: string) {
  return new TextField({
    field,
    fieldId: field,
    type: 'number',
    placeholder,
    addClass: field,
    accessoryBar: false,
  });
}
