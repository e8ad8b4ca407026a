/*
 * Draws the coupons of a cart with a button to remove each, and a field for the next code. The box
 * starts closed, opens on a tap or as soon as the collection holds a coupon, and stays open from
 * then on. Adding and removing both ask the cart for the change and pass its promise to send,
 * which marks the view as busy until that is over. The list isn't edited by hand: the view draws
 * again when the collection reports an update or a change.
 */
import { html } from 'lit-html';
import { repeat } from 'lit-html/directives/repeat.js';
import { __, AppView, type BaseViewOptions, context, FormView, TextField } from '#framework';
import type { Cart } from '../models/Cart';
import type { CartVoucher, CartVouchers } from '../models/CartVouchers';
import { changeCart } from '../models/changeCart';
import { keepFocus } from './keepFocus';
import './CartCouponView.css';

interface CartCouponViewOptions extends BaseViewOptions {
  collection: CartVouchers;
  cart: Cart;
}

const closedBox = (onOpen: () => void) => html`
  <button class="open-coupon" aria-expanded="false" @click=${onOpen}>
    <i class="icon-coupon"></i> ${__('Ho un codice coupon')}
  </button>`;

interface OpenBox {
  coupons: CartVoucher[];
  form: HTMLElement;
  onRemove(coupon: CartVoucher): void;
}

const openBox = ({ coupons, form, onRemove }: OpenBox) => html`
  <h2>${__('Utilizza i tuoi coupon')}</h2>
  <ul>
    ${repeat(
      coupons,
      coupon => coupon.cid,
      coupon => html`
        <li>
          <button
            class="tool-button"
            aria-label=${`${__('Rimuovi il coupon')} ${getCode(coupon)}`}
            @click=${() => onRemove(coupon)}
          ><i class="icon-close"></i></button>
          <span><b>${getCode(coupon)}</b> ${coupon.get('name')}</span>
          <span>- ${coupon.getFormattedValue()}</span>
        </li>`,
    )}
  </ul>
  ${form}`;

/**
 * The same code is shown, read out and sent for removal, so these can't drift apart. The fallback
 * applies to null or undefined; an empty voucherCode would be kept.
 */
function getCode(coupon: CartVoucher) {
  return coupon.get('voucherCode') ?? coupon.get('code');
}

/** Takes the code of a coupon. Triggers "submit" with the form's values. */
class CouponForm extends FormView {
  readonly input = new TextField({
    field: 'coupon',
    type: 'code',
    addClass: 'cart-coupon-input',
    filled: false,
    accessoryBar: false,
    autocorrect: false,
    spellcheck: false,
    autocomplete: 'off',
    autocapitalize: 'off',
    placeholder: __('Inserisci il codice'),
  });

  onRender(rendered: boolean) {
    // The content is built once. Later renders leave the field alone, and with it whatever the
    // shopper has typed.
    if (rendered) return;
    this.addSubView('input', this.input);
    this.input.input.ariaLabel = __('Codice coupon');
    const content = html`
      ${this.input.render().el}
      <button class="other-action">${__('Applica')}</button>`;
    this.renderTemplate(content);
  }

  onSubmit() {
    this.trigger('submit');
  }
}

/** The coupons on a cart, and a field for the next one. Triggers "focus" when that takes the focus. */
export class CartCouponView extends AppView {
  declare options: CartCouponViewOptions;
  declare collection: CartVouchers;

  readonly form = new CouponForm();
  private isOpen = false;
  private isSending = false;

  constructor(options: CartCouponViewOptions) {
    super(options);
    this.addSubView('form', this.form);
    this.addSubView('input', this.form.input);
    this.listenTo(this.collection, 'update change', this.render);
    this.listenTo(context.configuration, 'change:voucherEnabled', this.render);
    this.listenTo(this.form, 'submit', this.save);
    this.listenTo(this.form.input, 'focus', () => this.trigger('focus'));
  }

  addClass() {
    return 'cart-coupon';
  }

  onRender(rendered: boolean) {
    this.el.hidden = !context.configuration.voucher();
    // Once true, this stays true: when the shopper removes their one coupon, the length falls to 0
    // but the box remains open with its field.
    this.isOpen ||= this.collection.length > 0;
    const box = this.isOpen
      ? openBox({
          coupons: this.collection.models,
          form: this.form.el,
          onRemove: coupon => this.onRemoveVoucher(coupon),
        })
      : closedBox(() => this.showCoupon());
    keepFocus(this.el, () => this.renderTemplate(box));
    // The template holds the form's own element, which is the same at every draw, so the form
    // needs to render just the first time.
    if (!rendered) this.form.render();
  }

  showCoupon() {
    this.isOpen = true;
    this.render();
    this.form.input.focus(50); // once it is there
  }

  /** Puts the coupon of the entered code on the cart. */
  async save() {
    const { input } = this.form.input;
    const code = input.value;
    // While a change is running a second submit is dropped, not queued, and the typed code stays
    // in the field.
    if (!code || this.isSending) return;
    let isAnswered = true;
    const adding = this.options.cart.addCoupon(code);
    // This is a side branch: it notes the status, while the promise passed to send still rejects
    // for changeCart to deal with. Status 0 means that no response came. A refusal with status 400
    // therefore empties the field, and a lost connection keeps the code.
    adding.catch(({ status }: JQuery.jqXHR) => {
      isAnswered = status !== 0;
    });
    await this.send(adding);
    if (isAnswered) input.value = ''; // otherwise the shopper only has to try again
  }

  onRemoveVoucher(coupon: CartVoucher) {
    if (this.isSending) return;
    this.send(this.options.cart.removeCoupon(getCode(coupon)));
  }

  private async send(change: Promise<unknown>) {
    // Set before the first await, so a tap that follows at once already finds the view busy.
    this.isSending = true;
    await changeCart(change);
    this.isSending = false;
  }
}
