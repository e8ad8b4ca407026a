/*
 * Lets the shopper tick either the whole order or single parcels, and sends the matching request.
 * The whole-order choice lives here, while the parcel choices come from the parent class;
 * getChoices joins them, and ticking one side unticks the other. After an answer without an error
 * the page goes back to the one it was opened from and reports the cancellation.
 */
import { html, nothing } from 'lit-html';
import { __ } from '#framework';
import { report } from '#shell';
import { type CancelRequest, CancelReturnOrder } from '../models/CancelReturnOrder';
import type { Order } from '../models/Order';
import { loyaltyDiscount } from './loyaltyDiscount';
import { OrderRequestPage, type OrderRequestPageOptions } from './OrderRequestPage';
import { ReasonedChoiceView } from './ReasonedChoiceView';

/** Lets the shopper cancel an order, or some of its parcels. */
export class OrderCancelPage extends OrderRequestPage {
  /**
   * Class fields are set after super() returns, so getChoices has no whole-order choice to give
   * while the parent's constructor runs.
   */
  private wholeOrder = new ReasonedChoiceView({ label: __('Annulla intero ordine') });

  constructor(options: OrderRequestPageOptions) {
    const { hideSearch } = options;
    super(options, { center: __('Annullamento'), addClass: 'order-cancel-page-bar', hideSearch });
    this.addSubView('wholeOrder', this.wholeOrder);
    this.listenTo(this.wholeOrder, 'tick', this.onCheckCancelOrder);
    this.listenTo(this.wholeOrder, 'change', this.checkActions);
  }

  onRender(rendered: boolean) {
    const reasons = this.model.selfCancelReasons;
    // Repeated on later renders too, since the reasons may come only with another reading of the
    // order.
    this.wholeOrder.setReasons(reasons.map(({ key, value }) => ({ value: key, label: value })));
    super.onRender(rendered);
    if (!rendered) this.wholeOrder.render();
  }

  /** The reasons come with the order, if there are any: before that there is nothing to choose. */
  protected introduction() {
    // Once isRead holds, the card shows even without reasons, so an order that offers none can
    // still be cancelled whole.
    if (!this.isRead && !this.hasReasons()) return nothing;
    return html`
      <section class="card whole-order">
        ${this.wholeOrder.el}
        <p>
          ${__("Per annullare l'ordine di singoli prodotti, seleziona la casella per ogni prodotto sottostante")}
        </p>
      </section>`;
  }

  protected conclusion() {
    return loyaltyDiscount(this.model);
  }

  getChoices() {
    return [this.wholeOrder, ...super.getChoices()];
  }

  /** Whoever cancels everything chooses no parcels. */
  onCheckCancelOrder() {
    // Goes through super.getChoices, because this class's own list includes the whole order, which
    // would then untick itself.
    for (const choice of super.getChoices()) {
      choice.setTicked(false);
      choice.resetReason();
    }
  }

  protected describeRequest() {
    const { selfCancelReasons } = this.model;
    return { actionType: 'selfCancel' as const, selfCancelReasons };
  }

  protected onCheckLine() {
    this.wholeOrder.setTicked(false);
  }

  protected async sendRequest() {
    const request = new CancelReturnOrder({}, { parent: this });
    await request.cancelOrder(this.createRequest(), ({ status }) => {
      // On an error the page stays, with its choices, for another try.
      if (status !== 'ERROR') this.leave();
    });
  }

  private createRequest(): CancelRequest {
    const orderCode = this.model.get('code');
    // The whole order wins: its body has no consignments at all, only the one reason.
    if (this.wholeOrder.isTicked) {
      return { orderCode, orderCancelReason: this.wholeOrder.getReason() };
    }
    const lines = this.orderEntries.filter(({ choice }) => choice.isTicked);
    return {
      orderCode,
      consignments: lines.map(({ model, choice }) => ({
        number: model.get('sequence'),
        cancelReason: choice.getReason(),
      })),
    };
  }

  private leave() {
    this.viewstack.popViewToInstance(this.options.orderPageInstance, { animated: true });
    const coupon = findCoupon(this.model);
    report('ConfermaAnnulla', {
      event: 'conferma-annullamento',
      data: { ...this.describeOrder(), ...(coupon && { coupon }) },
    });
  }
}

/** The promotion that has saved most. */
function findCoupon(order: Order) {
  const promotions = (order.get('appliedOrderPromotions') ?? []).map(({ promotion }) => promotion);
  const savings = promotions.map(
    promotion => promotion?.discountedValue ?? Number.NEGATIVE_INFINITY,
  );
  // Savings of 5, 12 and none become 5, 12 and -Infinity, so the second promotion is taken; on a
  // tie the earlier one is. If that one has no code, the first promotion's code is used. With no
  // promotions indexOf gives -1 and the result is undefined, which keeps the coupon out of the
  // report.
  const best = promotions[savings.indexOf(Math.max(...savings))];
  return best?.code ?? promotions[0]?.code;
}
