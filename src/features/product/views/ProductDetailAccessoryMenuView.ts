/*
 * Draws a button for each enabled detail page, in the fixed order of `buttons`, and reports taps
 * by an event. The active key lives in `options.activeButton`, and a tap alone doesn't change it:
 * the owner hears the event, swaps the page and then calls `setActiveButton`, which renders the
 * menu again.
 */
import { html } from 'lit-html';
import { __, BaseView, type BaseViewOptions } from '#framework';
import { type DetailKey, details, type EnableKey } from './details';
import './ProductDetailAccessoryMenuView.css';

interface ProductDetailAccessoryMenuOptions extends BaseViewOptions {
  activeButton: DetailKey;
  /** All, unless given. */
  enableButtons?: EnableKey[];
}

const buttons: DetailKey[] = [
  'description',
  'dimensions',
  'accessories',
  'specifications',
  'review',
  'energy-efficiency',
];

const menuButton = (key: DetailKey, isActive: boolean, onTap: () => void) => html`
  <button
    class=${isActive ? 'active' : ''}
    aria-label=${__(details[key].title)}
    aria-pressed=${isActive}
    @click=${onTap}
  ><i class=${details[key].icon}></i></button>`;

/**
 * Leads from one page about a product to the next. Triggers "change:detail" with the key of the page
 * that the shopper wants to see.
 */
export class ProductDetailAccessoryMenuView extends BaseView {
  declare options: ProductDetailAccessoryMenuOptions;

  constructor(options: ProductDetailAccessoryMenuOptions) {
    super(options);
  }

  addClass() {
    return 'product-detail-accessory-menu';
  }

  onRender() {
    const { activeButton, enableButtons } = this.options;
    // `enableButtons` holds enable keys, not detail keys, hence the lookup in `details`. An empty
    // list leaves no button, while a missing one leaves all six.
    const enabled = buttons.filter(
      key => !enableButtons || enableButtons.includes(details[key].enableKey),
    );
    const menu = enabled.map(key =>
      menuButton(key, key === activeButton, () => this.onClickButton(key)),
    );
    this.renderTemplate(menu);
  }

  setActiveButton(key: DetailKey) {
    this.options.activeButton = key;
    this.render();
  }

  onClickButton(key: DetailKey) {
    // A tap on the active button is dropped, so that listeners aren't asked for the page already
    // chosen.
    if (key !== this.options.activeButton) this.trigger('change:detail', key);
  }
}
