/*
 * Lets the shopper choose in steps how many loyalty points go towards the cart. Each tap passes
 * through one method, which checks the limits, redraws the page and restarts a timer; when that
 * runs out, the points are converted to euros and the page is drawn again. Nothing reaches the
 * cart until the button in the bar is used, which sends the chosen number and closes the page once
 * an answer has come.
 */
import { html } from 'lit-html';
import { __, PageView, type PageViewOptions, pubsub } from '#framework';
import { coverApp, createPageBar, report, whileBusy } from '#shell';
import type { Cart } from '../../cart/models/Cart';
import type { ZelvaroCard } from '../../loyalty/models/ZelvaroCard';
import type { PlaceOrder } from '../models/PlaceOrder';
import { convertPoints, writeBalance, writePoints } from './points';
import './ZelvaroCardSelectPointPage.css';

interface ZelvaroCardSelectPointPageOptions extends PageViewOptions<ZelvaroCard> {
  model: ZelvaroCard;
  cart: Cart;
  order: PlaceOrder;
  /** How many points one tap adds: as the card says, unless given. */
  pointStep?: number;
  /** "modal" in the dialog of a tablet. */
  layout?: string;
}

/**
 * The step is filled in after the lookup, so the sentence stays the same key whatever the step is.
 */
const explanation =
  "I punti Zelvaro Club sono utilizzabili a multipli di %s e il loro valore non può eccedere il costo dei prodotti in carrello. Una volta convertiti non possono essere più annullati. L'importo viene automaticamente scontato sull'ordine effettuato.";

interface PointPicker {
  card: ZelvaroCard;
  /** How many points one tap adds or takes off. */
  step: number;
  points: number;
  /** In euros, once it is known. */
  value?: number;
  onAdd(): void;
  onTakeOff(): void;
}

const pointPicker = ({ card, step, points, value, onAdd, onTakeOff }: PointPicker) => html`
  <p>${__(explanation).replace('%s', String(step))}</p>
  <output>${writePoints(points, value)}</output>
  <hr>
  <p>${__('Il tuo saldo')} <b>${writeBalance(card)}</b></p>
  <div class="steps">
    <button
      class="other-action"
      aria-label=${__('Togli %s punti').replace('%s', String(step))}
      @click=${onTakeOff}
    >
      <i class="icon-minus"></i> ${step}
    </button>
    <button
      class="other-action"
      aria-label=${__('Aggiungi %s punti').replace('%s', String(step))}
      @click=${onAdd}
    >
      <i class="icon-plus"></i> ${step}
    </button>
  </div>`;

/** Chooses how many points pay a part of the cart. */
export class ZelvaroCardSelectPointPage extends PageView<ZelvaroCard> {
  /**
   * Declared without a value, so that no field is created here that would overwrite what the base
   * constructor has set. The initialisers below already read both.
   */
  declare options: ZelvaroCardSelectPointPageOptions;
  declare model: ZelvaroCard;

  protected barColor = 'C0';
  readonly pointStep = this.options.pointStep ?? this.model.get('loyaltyPointsThreshold');
  /**
   * Without a maximum it is 0: no points can then be added, though those already spent can still
   * be taken off.
   */
  readonly maxSpentPointForCart = this.options.order.get('maxSpendLoyaltyPointsForCart') ?? 0;
  spentLoyaltyPoints = this.options.cart.get('spentLoyaltyPoints') ?? 0;
  /** What they are worth, in euros. Missing until it is known. */
  spentValue?: number = this.options.cart.get('loyaltyDiscount')?.value ?? 0;
  private conversionTimer = 0;
  private applyButton = document.createElement('button');

  constructor(options: ZelvaroCardSelectPointPageOptions) {
    super(options);
    this.applyButton.textContent = __('Applica');
    // Stays so until the first tap, since there is nothing new to apply before it.
    this.applyButton.disabled = true;
    const bar = createPageBar(this, {
      center: __('Zelvaro club'),
      right: this.applyButton,
      layout: options.layout,
    });
    this.addSubView('navigationBar', bar);
    this.debounce('onSave');
    // The event belongs to the bar and can be triggered without a click on the button, so the
    // button's state is asked here as well.
    this.listenTo(bar, 'rightClick', () => !this.applyButton.disabled && this.onSave());
  }

  addClass() {
    return 'select-point-page overflow-scroll';
  }

  onRender() {
    const picker = pointPicker({
      card: this.model,
      step: this.pointStep,
      points: this.spentLoyaltyPoints,
      value: this.spentValue,
      // Wrapped, so that "this" is still the page when the template calls them.
      onAdd: () => this.onIncrease(),
      onTakeOff: () => this.onDecrease(),
    });
    this.renderTemplate(picker);
  }

  onDestroy() {
    // A tap just before closing would otherwise still start a conversion for a page that is gone.
    clearTimeout(this.conversionTimer);
    super.onDestroy();
  }

  onIncrease() {
    this.setSpentPint(this.pointStep);
  }

  onDecrease() {
    this.setSpentPint(-this.pointStep);
  }

  /** Adds points, as far as the card and the cart allow. */
  setSpentPint(delta = 0) {
    const before = this.spentLoyaltyPoints;
    // Never below zero: with 100 points spent, taking off 200 gives 0.
    const wanted = Math.max(0, before + delta);
    const isMore = wanted > before;
    const isCovered = wanted <= this.model.get('userLoyaltyPoints');
    // The notice is for points that the card has but the cart doesn't take. Where the card itself
    // falls short, the tap changes nothing and says nothing. Taking off is accepted even above the
    // maximum: from 800 to 600 where the cart takes just 200.
    if (isMore && isCovered && wanted > this.maxSpentPointForCart) {
      const notice = __('Non è possibile superare il totale del carrello.');
      pubsub.trigger('notify', notice, { showIcon: false });
    } else if (isCovered || !isMore) this.spentLoyaltyPoints = wanted;
    // The old value belongs to the old number. A refused tap leaves both as they are.
    if (this.spentLoyaltyPoints !== before) this.spentValue = undefined;
    this.applyButton.disabled = false;
    this.render();
    this.convertSpentPoints(this.spentLoyaltyPoints);
  }

  /** Asks what the points are worth once the shopper has stopped tapping. */
  convertSpentPoints(points: number) {
    clearTimeout(this.conversionTimer);
    const timer = window.setTimeout(async () => {
      const value = await coverApp(convertPoints(this.model, points), { allowsTaps: true });
      // Clearing a timer can't stop a callback that has already begun to wait for its answer. If
      // 400 points are still being converted when a tap makes them 600, the timer's number has
      // changed and the late answer is dropped.
      if (timer !== this.conversionTimer) return; // a later tap asks again
      this.spentValue = value ?? 0;
      this.render();
    }, 800);
    this.conversionTimer = timer;
  }

  async onSave() {
    // Read before the wait, so that the report names the number that was sent.
    const { spentLoyaltyPoints } = this;
    const { cart } = this.options;
    const saving = cart.spendPoints(spentLoyaltyPoints);
    // An empty answer becomes an object, or else a save without a message would end at the check
    // below and leave the page open.
    const answer = await whileBusy(saving.then(answer => answer ?? {}));
    report('zelvaroClubCheckout', { spentLoyaltyPoints });
    if (!answer) return;
    pubsub.trigger('notify', answer);
    this.close();
  }
}
