/*
 * Shows one promotion as a coupon over the page, with its list row as the header. A barcode
 * promotion is meant to be shown in a shop, a coupon promotion can be put into the cart from here,
 * and one that is neither shows just its description. showModal creates the view and pushes it on
 * the view stack; leaving the stack triggers "close", which calls the caller back. Adding to the
 * cart opens the cart first, then sends the code, and moves to the cart page only after success.
 */
import { html, nothing, type TemplateResult } from 'lit-html';
import { __, context, ModalView, type ModalViewOptions } from '#framework';
import { loadCode, whileBusy, writeDate } from '#shell';
import type { Cart } from '../../cart/models/Cart';
import { openCart } from '../../cart/models/loadCart';
import type { Promotion } from '../models/Promotions';
import { announce, type ServerAnswer } from './announce';
import { barcode } from './barcode';
import { PromotionsListItemView, showColor } from './PromotionsListItemView';
import './PromotionModalView.css';

interface PromotionModalViewOptions extends ModalViewOptions<Promotion> {
  model: Promotion;
}

interface Coupon {
  promotion: Promotion;
  /** The last day on which it can be used. */
  end: string;
  onAdd(event: Event): void;
}

const storeCoupon = ({ promotion, end }: Coupon) => {
  // Not every code can be drawn as bars, so the same code goes along as readable text to be shown
  // otherwise.
  const code = promotion.get('codice_sconto');
  return html`
    <p>
      Promo valida fino al ${end} presso tutti i punti vendita aderenti al programma Zelvaro Club.
    </p>
    <p><b>Mostra questo coupon e la tua carta Club in cassa.</b></p>
    ${barcode(code, { color: '#50475e', height: 50, otherwise: couponCode(code) })}
    <p class="conditions">
      Presenta questo coupon e la tua carta Club per usufruire della promozione che ti abbiamo
      dedicato. Il coupon è utilizzabile una sola volta entro il ${end}; l’offerta non è cumulabile con
      altre promozioni in corso ed è valida fino ad esaurimento scorte. Il coupon è valido presso tutti
      i punti vendita Zelvaro che aderiscono al programma Zelvaro Club; non è valido per gli acquisti
      fatti sul sito o nella app Zelvaro, anche se pagati e ritirati in negozio. L’elenco completo dei
      punti vendita aderenti è sul sito Zelvaro.
    </p>`;
};

const onlineCoupon = ({ promotion, end, onAdd }: Coupon) => {
  const code = promotion.get('codice_sconto');
  return html`
    <p>Puoi usare il coupon sul sito Zelvaro o nella app.</p>
    <p>Promo valida fino al ${end}.</p>
    <p>Codice coupon: ${couponCode(code)}</p>
    <button class="main-action" @click=${onAdd}>${__('Aggiungi coupon al carrello')}</button>
    <p class="conditions">
      Il buono è utilizzabile una sola volta. L'offerta non è cumulabile con altre promozioni in corso
      ed è valida fino ad esaurimento scorte. Il coupon è valido solo per gli acquisti fatti nella app
      o sul sito Zelvaro, con consegna a casa o con ritiro in negozio.
    </p>`;
};

const couponCode = (code: string) => html`
  <b class="code" style="font-size: ${getFontSize(code)}px">${code}</b>`;

/** In pixels: a long code still fits into one line. */
export function getFontSize(code: unknown) {
  // What is not a string counts as having no characters and gets the largest size.
  const length = typeof code === 'string' ? code.length : 0;
  // The size shrinks by 1.25 pixels for each character and is held between 16 and 30. Eight
  // characters give 35, cut to 30; thirteen give 28.75, rounded down to 28; thirty give 7, raised
  // to 16.
  return Math.min(30, Math.max(16, Math.floor(10 * (4.5 - length / 8))));
}

/** A promotion as a coupon card. A tap closes it. Triggers "close". */
export class PromotionModalView extends ModalView<Promotion> {
  declare options: PromotionModalViewOptions;
  declare model: Promotion;

  private header: PromotionsListItemView;

  static showModal(options: PromotionModalViewOptions, callback?: (isConfirmed: false) => void) {
    const modal = new PromotionModalView(options);
    // The callback gets false because closing a coupon confirms nothing, and it is called once at
    // most.
    modal.once('close', () => callback?.(false));
    context.viewstack.pushView(modal, { animated: true });
  }

  constructor(options: PromotionModalViewOptions) {
    // The empty buttons come after the caller's options, so they win over any that were passed in.
    super({ ...options, buttons: {} });
    this.header = new PromotionsListItemView({ model: this.model });
    this.addSubView('header', this.header);
    // The whole view listens for taps, which is why the button for the cart has to stop its own
    // event.
    this.addEvents({ click: 'close' });
  }

  addClass() {
    return 'promotion-modal';
  }

  onRender(rendered: boolean) {
    super.onRender(rendered);
    // The coupon is drawn once. A later render leaves its content as it stands.
    if (rendered) return;
    const { model: promotion } = this;
    this.el.ariaLabel = promotion.get('titolo');
    showColor(this.el, promotion);
    // A date that can't be written becomes an empty text, as the templates expect a string for the
    // last day.
    const coupon = {
      promotion,
      end: writeDate(promotion.get('data_fine')) ?? '',
      onAdd: (event: Event) => {
        event.stopPropagation(); // any other tap closes the coupon
        this.addToCart();
      },
    };
    // A promotion of neither kind keeps this empty content. If both checks held, the online coupon
    // would win, because it is assigned last.
    let content: TemplateResult | typeof nothing = nothing;
    if (promotion.isBarcode()) content = storeCoupon(coupon);
    if (promotion.isCoupon()) content = onlineCoupon(coupon);
    const card = html`
      <article class="coupon">
        ${this.header.render().el}
        <div class="text"><p>${promotion.get('info')}</p>${content}</div>
      </article>`;
    // The card is drawn into the content area of the modal and not into its root element, which
    // the base class has already filled in its own onRender.
    this.renderTemplate(card, this.content);
  }

  onPop() {
    // The event is tied to leaving the stack and not to the tap, so showModal hears of it at the
    // moment the view is really popped.
    this.trigger('close');
  }

  private async addToCart() {
    const cart = await loadCode(openCart);
    const code = this.model.get('codice_sconto');
    // Without a cart, or when it refuses the code, nothing more happens here: the coupon stays
    // open and can be tried again.
    if (cart && (await whileBusy(addCoupon(cart, code)))) {
      context.page.navigate('cart', { trigger: true });
    }
  }
}

async function addCoupon(cart: Cart, code: string) {
  // A refusal rejects here, so neither the message nor the true below is reached.
  const answer = await cart.addCoupon(code);
  announce(answer as ServerAnswer, __('Il coupon è nel carrello'));
  return true;
}
