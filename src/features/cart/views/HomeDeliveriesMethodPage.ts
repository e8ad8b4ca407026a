/*
 * Lists the home delivery modes of a collection with their prices, and announces the one that the
 * shopper taps. A render filters the modes, words each price and hands plain values and callbacks
 * to the row template. Taps come back through those callbacks: one opens or closes the details and
 * draws again, the other triggers an event. The page doesn't change the selection itself; a sync
 * of the collection draws it anew.
 */
import { html, nothing } from 'lit-html';
import { repeat } from 'lit-html/directives/repeat.js';
import { __, context, money, PageView, type PageViewOptions } from '#framework';
import { createPageBar, report, richText } from '#shell';
import { describeGoods } from '../../checkout/models/describeCart';
import type { Cart } from '../models/Cart';
import type { CartDeliveryMethod, CartDeliveryMethods } from '../models/CartDeliveryMethods';
import './HomeDeliveriesMethodPage.css';

interface HomeDeliveriesMethodPageOptions extends PageViewOptions {
  /** "large" in the dialog of a tablet. */
  layout?: string;
  collection: CartDeliveryMethods;
  /**
   * Read only to describe the goods in the report of a choice.
   */
  cart: Cart;
}

interface MethodRow {
  mode: CartDeliveryMethod;
  price: string;
  isOpen: boolean;
  onChoose(): void;
  onToggle(): void;
}

const methodRow = ({ mode, price, isOpen, onChoose, onToggle }: MethodRow) => {
  const { title, description, longDescription, message, isValid, selected } = mode.attributes;
  // These classes are independent: a row can be selected, not valid and open at once.
  const state = `${isValid ? '' : 'not-valid'} ${selected ? 'method-selected' : ''} ${isOpen ? 'show-info' : ''}`;
  return html`
    <li class=${state}>
      <button class="choose" aria-pressed=${selected} ?disabled=${!isValid} @click=${onChoose}>
        <i class="icon-check"></i>
        <span class="title">${title} ${description}</span>
        <span class="price">${price}</span>
      </button>
      ${!isValid && message ? html`<p class="message">${richText(message)}</p>` : nothing}
      <button class="info" aria-expanded=${isOpen} @click=${onToggle}>
        ${__('Dettagli')} <i class="nvt-icon-question-mark"></i>
      </button>
      <p class="long-description" ?hidden=${!isOpen}>${longDescription}</p>
    </li>`;
};

/** The ways to have the cart brought home. Triggers "homeDeliverySelected" (mode). */
export class HomeDeliveriesMethodPage extends PageView {
  declare options: HomeDeliveriesMethodPageOptions;
  declare collection: CartDeliveryMethods;

  /**
   * Holds the codes of the rows with open details. Kept outside the template, it survives each
   * render, and several rows can be open together.
   */
  private openModes = new Set<string>();

  constructor(options: HomeDeliveriesMethodPageOptions) {
    super(options);
    const bar = createPageBar(this, {
      layout: options.layout,
      addClass: 'home-deliveries-methods-page-navigation-bar',
      center: __('Spedizione a domicilio'),
    });
    this.addSubView('navigationBar', bar);
    this.listenTo(this.collection, 'sync', this.render);
  }

  addClass() {
    return 'home-deliveries-methods-page overflow-scroll';
  }

  onRender() {
    const modes = this.collection.filter(
      mode => mode.get('group') === 'HOME' && mode.get('code') !== 'ConsegnaPiano',
    );
    // Keyed by code, so a row keeps its own elements when the list changes; the codes must be
    // unique.
    const rows = repeat(
      modes,
      mode => mode.get('code'),
      mode =>
        methodRow({
          mode,
          price: this.describePrice(mode),
          isOpen: this.openModes.has(mode.get('code')),
          onChoose: () => this.choose(mode),
          onToggle: () => this.toggleInfo(mode),
        }),
    );
    this.renderTemplate(html`<ul>${rows}</ul>`);
  }

  /** Any other way costs so much more than the standard one. */
  private describePrice(mode: CartDeliveryMethod) {
    const price = money(mode.price.get('originalValue') ?? 0);
    const base = this.collection.getBaseDeliveryMethod()?.price.get('originalValue');
    // A missing or zero base leaves the plain price. With a base of 9.9 and a mode of 5, the
    // result is "€ 9,90 + € 5,00" after the label.
    if (mode.isBaseDeliveryMethod() || !base) return price;
    return `${__('Consegna espressa')} ${money(base)} + ${price}`;
  }

  private toggleInfo(mode: CartDeliveryMethod) {
    const code = mode.get('code');
    // Set.delete tells whether the code was there, so one call both closes an open row and detects
    // a closed one.
    if (!this.openModes.delete(code)) this.openModes.add(code);
    this.render();
  }

  private choose(mode: CartDeliveryMethod) {
    // The selected row stays enabled in the template, so this check is what stops a tap on it from
    // announcing the same choice again.
    if (!mode.get('isValid') || mode.get('selected')) return;
    const { cart } = this.options;
    this.trigger('homeDeliverySelected', mode);
    context.servicesOverallChecked = false;
    report('select_delivery_method', { data: describeGoods(cart) });
  }
}
