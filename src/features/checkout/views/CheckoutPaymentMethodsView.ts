/*
 * Lets the shopper pick how an order is paid, and adjusts the payment code and card token on the
 * order as cards, delivery and validation change. Rendering runs in three steps: show or hide the
 * section, bring the tiles in line with the cart's methods, then complete the choice. Taps, a new
 * favourite card and the automatic choice go through one selection method that refuses what can't
 * be chosen. The order holds the choice and the tiles follow it by themselves, so marking a tapped
 * tile needs no redraw of the section.
 */
import { html, nothing } from 'lit-html';
import { __, AppView, type BaseViewOptions, env, type FieldError } from '#framework';
import { openPage } from '#shell';
import type { CartPaymentMethod, CartPaymentMethods } from '../../cart/models/CartPaymentMethods';
import type { PlaceOrder } from '../models/PlaceOrder';
import { CheckoutPaymentMethodView, canBeChosen, isChosen } from './CheckoutPaymentMethodView';
import { PaymentMethodsModalView } from './PaymentMethodsModalView';
import { PaymentMethodsPage } from './PaymentMethodsPage';
import './CheckoutPaymentMethodsView.css';

interface CheckoutPaymentMethodsViewOptions extends BaseViewOptions<PlaceOrder> {
  model: PlaceOrder;
  /** Those of the cart. */
  collection: CartPaymentMethods;
}

interface PaymentMethods {
  cards: CheckoutPaymentMethodView[];
  modes: CheckoutPaymentMethodView[];
  problem?: string;
  onEdit(): void;
}

const paymentMethods = ({ cards, modes, problem, onEdit }: PaymentMethods) => html`
  <header>
    <h2>${__('Modalità di pagamento')}</h2>
    ${
      cards.length > 0
        ? html`<button class="edit-cards" @click=${onEdit}><i class="icon-edit"></i> ${__('Modifica')}</button>`
        : nothing
    }
  </header>
  <div role="radiogroup" aria-label=${__('Modalità di pagamento')}>
    <div class="cards">${cards.map(({ el }) => el)}</div>
    <div class="modes">${modes.map(({ el }) => el)}</div>
  </div>
  ${problem ? html`<p role="alert">${problem}</p>` : nothing}`;

/**
 * How an order is paid. Triggers "paymentMethodChange" with the code of what was tapped, which for a
 * saved card is that of all cards.
 */
export class CheckoutPaymentMethodsView extends AppView<PlaceOrder> {
  declare model: PlaceOrder;
  declare collection: CartPaymentMethods;

  /**
   * One tile per method, reused from render to render and dropped when its method leaves the list.
   * The keys are also what completeChoice picks from, so the tiles must be brought up to date
   * first.
   */
  private tiles = new Map<CartPaymentMethod, CheckoutPaymentMethodView>();
  /** Why the order can't be placed yet. */
  private problem?: string;

  constructor(options: CheckoutPaymentMethodsViewOptions) {
    super(options);
    this.el.dataset.field = 'paymentModeCode';
    this.listenTo(this.model, 'invalid', this.onInvalid);
    this.listenTo(this.model, 'change', this.onChangeOrder);
    this.listenTo(this.collection, 'change update reset sort', this.render);
    this.listenTo(this.collection, 'change:defaultPayment', this.onChangeFavourite);
    this.listenTo(this.collection, 'remove', this.onRemove);
  }

  addClass() {
    return 'checkout-section checkout-payment-methods';
  }

  onRender() {
    const isPaidHere = this.isPaidHere();
    // Set before the choice is completed: that writes to the order, whose change event leads to
    // onChangeOrder, and with a stale value there it would ask for another render.
    this.el.hidden = !isPaidHere;
    this.renderPaymentMethods();
    this.completeChoice(isPaidHere);
  }

  renderPaymentMethods() {
    const { IN_STORE, INGENICO_PAYPAL_EXPRESS } = env.PAYMENT_METHODS;
    // The first has no choice beside it, and the other a button of its own.
    const methods = this.collection.filter(
      ({ id }) => id !== IN_STORE && id !== INGENICO_PAYPAL_EXPRESS,
    );
    for (const [method, tile] of this.tiles) {
      if (methods.includes(method)) continue;
      tile.destroy();
      this.tiles.delete(method);
    }
    const tiles = methods.map(method => this.renderPaymentMethod(method));
    const content = paymentMethods({
      cards: tiles.filter(({ model }) => model.isToken()),
      modes: tiles.filter(({ model }) => !model.isToken()),
      problem: this.problem,
      onEdit: () => this.onEdit(),
    });
    this.renderTemplate(content);
  }

  /** Gives the tile of a way to pay. */
  renderPaymentMethod(method: CartPaymentMethod) {
    const known = this.tiles.get(method);
    if (known) return known;
    const tile = new CheckoutPaymentMethodView({ model: method, order: this.model });
    this.tiles.set(method, tile);
    this.addSubView(method.id as string, tile);
    this.listenTo(tile, 'click', this.onPaymentMethodClick);
    tile.renderNow();
    return tile;
  }

  /** An expired card, or what can't pay for the services in the cart, changes nothing. */
  selectPaymentMethod(method: CartPaymentMethod) {
    if (!canBeChosen(method)) return;
    const { code } = method.attributes;
    const isCard = method.isToken();
    this.showProblem(undefined);
    // Both fields are set together, so a listener doesn't meet a new code with an old token.
    // Mastercard gives the card code and "card-2"; PayPal gives its own code and null, which drops
    // the token of an earlier card.
    this.model.set({
      paymentModeCode: isCard ? env.PAYMENT_METHODS.INGENICO_CARD : code,
      creditCardToken: isCard ? code : null,
    });
  }

  clearPaymentMethod() {
    this.model.set({ paymentModeCode: null });
  }

  onPaymentMethodClick(method: CartPaymentMethod, _tile: CheckoutPaymentMethodView) {
    this.selectPaymentMethod(method);
    const { INGENICO_CARD } = env.PAYMENT_METHODS;
    this.trigger('paymentMethodChange', method.isToken() ? INGENICO_CARD : method.get('code'));
  }

  onInvalid(_order: PlaceOrder, errors: FieldError[]) {
    // Errors about other fields alone give undefined here, which removes an earlier message.
    this.showProblem(errors.find(({ field }) => field === 'paymentModeCode')?.message);
  }

  /** Opens the saved cards. */
  onEdit() {
    const { collection, state } = this;
    if (this.isTablet) PaymentMethodsModalView.open({ collection });
    else {
      const cards = collection.getTokens();
      openPage(place => new PaymentMethodsPage({ ...place, collection: cards }), { state });
    }
  }

  isDeliveryModePickUpStore() {
    const { parent } = this.model;
    // Without a delivery mode the status of the cart decides, and a missing status counts as not
    // shipped to a store.
    return parent.getDeliveryMode()
      ? parent.isDeliveryModePickUpStoreSync()
      : this.isShippedToStore();
  }

  isShippedToStore() {
    return this.model.parent.get('status')?.toUpperCase() === 'SHIPPED_TO_STORE';
  }

  private onChangeOrder() {
    // Equal values mean that the two disagree: paid here but hidden, or not paid here but visible.
    // Other changes of the order, such as a new token, need no render of the section.
    if (this.isPaidHere() === this.el.hidden) this.render();
  }

  /** And not at the desk of a store. */
  private isPaidHere() {
    return !this.isDeliveryModePickUpStore() || !this.model.get('inStorePay');
  }

  private onChangeFavourite(method: CartPaymentMethod, isDefault: boolean) {
    // The flag is the new value, so a card that loses the mark is passed over. While the section
    // is hidden the choice belongs to the desk.
    if (isDefault && !this.el.hidden) this.selectPaymentMethod(method);
  }

  private onRemove(method: CartPaymentMethod) {
    if (isChosen(method, this.model)) this.forgetChoice();
  }

  /** At the store's desk there is one way to pay. Else the favourite card stands in for a choice. */
  private completeChoice(isPaidHere: boolean) {
    const { model: order, collection } = this;
    if (collection.isEmpty()) return; // the cart has become an order, which keeps its own
    const desk = collection.get(env.PAYMENT_METHODS.IN_STORE);
    if (!isPaidHere) {
      if (desk) this.selectPaymentMethod(desk);
      return;
    }
    // Expired cards are left out, so a chosen card that has expired no longer counts and the
    // favourite takes over; without a usable favourite the order is left with no choice.
    const methods = [...this.tiles.keys()].filter(canBeChosen);
    if (methods.some(method => isChosen(method, order))) return;
    const favourite = methods.find(method => method.isToken() && method.isDefault());
    if (favourite) this.selectPaymentMethod(favourite);
    else this.forgetChoice();
  }

  private forgetChoice() {
    this.model.set({ paymentModeCode: null, creditCardToken: null });
  }

  private showProblem(problem: string | undefined) {
    if (problem === this.problem) return;
    this.problem = problem;
    this.el.classList.toggle('error', Boolean(problem));
    // Draws the tiles without completing the choice. A full render after a failed validation could
    // pick the favourite card at once and take the message away again.
    this.renderPaymentMethods();
  }
}
