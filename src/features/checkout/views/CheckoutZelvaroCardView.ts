import { html } from 'lit-html';
import { __, AppView, type BaseViewOptions } from '#framework';
import type { Cart } from '../../cart/models/Cart';
import type { ZelvaroCard } from '../../loyalty/models/ZelvaroCard';
import { openDetailPage } from '../controllers/openDetailPage';
import type { PlaceOrder } from '../models/PlaceOrder';
import { convertPoints, writeBalance, writePoints } from './points';
import { ZelvaroCardSelectPointPage } from './ZelvaroCardSelectPointPage';

interface CheckoutZelvaroCardViewOptions extends BaseViewOptions<ZelvaroCard> {
  /** That of the shopper. */
  model: ZelvaroCard;
  cart: Cart;
  order: PlaceOrder;
}

interface SpentPoints {
  card: ZelvaroCard;
  points: number;
  /** In euros, once it is known. */
  value?: number;
  onChange(): void;
}

const spentPoints = ({ card, points, value, onChange }: SpentPoints) => html`
  <h2>${__('Zelvaro Club')}</h2>
  <button class="detail" @click=${onChange}>
    <span>
      ${__('Punti utilizzati')} <b>${writePoints(points, value)}</b><br>
      <small>${__('Il tuo saldo')} ${writeBalance(card)}</small>
    </span>
    <i class="icon-arrow-right"></i>
  </button>`;

/** How many points of the loyalty card pay a part of the order. */
export class CheckoutZelvaroCardView extends AppView<ZelvaroCard> {
  declare options: CheckoutZelvaroCardViewOptions;
  declare model: ZelvaroCard;

  /** What the spent points are worth, in euros, where the cart doesn't tell. Missing until it is known. */
  private spentValue?: number;

  constructor(options: CheckoutZelvaroCardViewOptions) {
    super(options);
    this.debounce('onClick');
    this.listenTo(this.model, 'change', this.render);
    this.listenTo(options.cart, 'change:spentLoyaltyPoints', this.convertSpentPoints);
    this.listenTo(options.cart, 'change:loyaltyDiscount', this.render);
  }

  addClass() {
    return 'checkout-section checkout-zelvaro-card';
  }

  onRender(rendered: boolean) {
    const screen = spentPoints({
      card: this.model,
      points: this.getSpentPoints(),
      value: this.options.cart.get('loyaltyDiscount')?.value || this.spentValue,
      onChange: () => this.onClick(),
    });
    this.renderTemplate(screen);
    if (!rendered) this.convertSpentPoints();
  }

  /** Agreed name. */
  show() {
    this.el.hidden = false;
  }

  /** Agreed name. */
  hide() {
    this.el.hidden = true;
  }

  getSpentPoints() {
    return this.options.cart.get('spentLoyaltyPoints') ?? 0;
  }

  /** Shows what they are worth, unless there are others by then. */
  async convertSpentPoints() {
    const points = this.getSpentPoints();
    this.spentValue = undefined;
    this.render();
    const value = points ? await convertPoints(this.model, points) : 0;
    if (points !== this.getSpentPoints()) return;
    this.spentValue = value ?? 0;
    this.render();
  }

  onClick() {
    const { state, model, options } = this;
    const { cart, order } = options;
    openDetailPage(
      state!,
      place => new ZelvaroCardSelectPointPage({ ...place, model, cart, order }),
    );
  }
}
