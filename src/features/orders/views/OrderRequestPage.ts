import { html, nothing, type TemplateResult } from 'lit-html';
import { __, PageView, type PageViewOptions, pubsub } from '#framework';
import { createAreaBar, type PageBarOptions, writeDate } from '#shell';
import { offerRetry } from '../controllers/offerRetry';
import type { Order } from '../models/Order';
import { actionBar } from './actionBar';
import { InvoicesView } from './InvoicesView';
import {
  OrderConsignmentEntryView,
  type OrderConsignmentEntryViewOptions,
} from './OrderConsignmentEntryView';
import type { ReasonedChoiceView } from './ReasonedChoiceView';
import './orderPage.css';
import './OrderRequestPage.css';

export interface OrderRequestPageOptions extends PageViewOptions<Order> {
  model: Order;
  /** The list of orders, which an accepted request leaves. */
  orderPageInstance: PageView;
  hideSearch?: boolean;
}

/** How long a change waits for the next one before the page looks what is chosen, in ms. */
const CHECK_DELAY = 300;

interface RequestScreen {
  order: Order;
  /** Where the order could not be read. */
  retry?: HTMLElement;
  introduction: Paragraph;
  lines: HTMLElement[];
  conclusion: Paragraph;
  invoices: HTMLElement;
  /** Something is chosen, and each choice has its reason. */
  isComplete: boolean;
  onProceed(): void;
}

type Paragraph = TemplateResult | typeof nothing;

const requestScreen = (screen: RequestScreen) => html`
  <header>
    <h1>${__('Ordine')} ${screen.order.get('code')}</h1>
    <p>${__('Ordine del')} ${writeDate(screen.order.getDate())}</p>
  </header>
  ${screen.retry}
  ${screen.introduction}
  ${screen.lines}
  ${screen.conclusion}
  ${screen.invoices}
  ${screen.isComplete ? actionBar({ label: __('Procedi'), onTap: screen.onProceed }) : nothing}`;

/** The parcels of an order: the shopper chooses among them, and tells why. Whoever opens it reads the order. */
export abstract class OrderRequestPage extends PageView<Order> {
  declare options: OrderRequestPageOptions;
  declare model: Order;
  protected barColor = 'C0';
  orderEntries: OrderConsignmentEntryView[] = [];
  private invoices: InvoicesView;
  private isComplete = false;
  /** The server has told what the shopper can choose from. */
  protected isRead = false;
  private checkTimer = 0;
  private isSending = false;

  constructor(options: OrderRequestPageOptions, bar: PageBarOptions) {
    super(options);
    this.invoices = new InvoicesView({ model: this.model });
    this.addSubView('navigationBar', createAreaBar(this, bar));
    this.addSubView('invoices', this.invoices);
    this.listenTo(this.model, 'change', this.onRead);
    this.listenTo(this.model, 'error', this.onFail);
  }

  addClass() {
    return 'order-page order-request-page overflow-scroll';
  }

  onRender(rendered: boolean) {
    for (const consignment of this.model.consignments.models) {
      if (consignment.get('toShow')) this.addLine(consignment);
    }
    const needsReasons = !this.isRead || this.hasReasons();
    for (const choice of this.getChoices()) choice.askForReason(needsReasons);
    const { model: order, invoices, isComplete } = this;
    const screen = requestScreen({
      order,
      retry: this.getSubView('retry')?.el,
      introduction: this.introduction(),
      lines: this.orderEntries.map(({ el }) => el),
      conclusion: this.conclusion(),
      invoices: invoices.el,
      isComplete,
      onProceed: () => this.onClickProceed(),
    });
    this.renderTemplate(screen);
    if (!rendered) invoices.render();
  }

  onDestroy() {
    super.onDestroy();
    clearTimeout(this.checkTimer);
  }

  /** What the lines need to know of the order: it changes with each reading. */
  protected abstract describeRequest(): Omit<OrderConsignmentEntryViewOptions, 'model'>;

  /** Another line was chosen. */
  protected abstract onCheckLine(chosen: OrderConsignmentEntryView): void;

  /** Asks the server for what is chosen. */
  protected abstract sendRequest(): Promise<void>;

  /** A second tap asks for nothing while the first is on its way. */
  async onClickProceed() {
    const fault = this.findFault();
    if (fault) pubsub.trigger('error', fault);
    if (fault || this.isSending) return;
    this.isSending = true;
    await this.sendRequest();
    this.isSending = false;
  }

  /** What stands above the lines, and below them. */
  protected introduction(): Paragraph {
    return nothing;
  }

  protected conclusion(): Paragraph {
    return nothing;
  }

  getChoices(): ReasonedChoiceView[] {
    return this.orderEntries.map(({ choice }) => choice);
  }

  /** Shows the button once all is told. */
  checkActions() {
    clearTimeout(this.checkTimer);
    this.checkTimer = window.setTimeout(() => {
      for (const choice of this.getChoices()) if (!choice.isTicked) choice.resetReason();
      this.isComplete = !this.findFault();
      this.render();
    }, CHECK_DELAY);
  }

  protected hasReasons() {
    const { selfCancelReasons = [], selfReturnReasons = [] } = this.describeRequest();
    return selfCancelReasons.length + selfReturnReasons.length > 0;
  }

  private onRead() {
    this.isRead = true;
    this.render();
    this.checkActions(); // what was chosen before may need no reason
  }

  /** What the shopper can choose from, and why, may be known from before. */
  private onFail() {
    if (this.orderEntries.length > 0 && this.hasReasons()) return;
    offerRetry(this, { [this.describeRequest().actionType]: true });
  }

  /** For the trackers. */
  protected describeOrder() {
    const { totalPrice, deliveryCost, totalTax } = this.model.attributes;
    return {
      id: this.model.get('code'),
      value: totalPrice?.value ?? 0,
      shipping: deliveryCost?.value ?? 0,
      tax: totalTax?.value ?? 0,
    };
  }

  /** The button goes a moment after the last choice: until then a tap may come too early. */
  private findFault() {
    const ticked = this.getChoices().filter(({ isTicked }) => isTicked);
    if (ticked.length === 0) return __('Seleziona una opzione prima di procedere.');
    if (ticked.every(choice => choice.getReason() !== '')) return undefined;
    return __('Seleziona una motivazione prima di procedere.');
  }

  private addLine(model: OrderConsignmentEntryView['model']) {
    const name = `entry-${model.get('code')}`;
    const request = this.describeRequest();
    const known = this.getSubView<OrderConsignmentEntryView>(name);
    if (known) {
      known.setReasons(request);
      return;
    }
    const line = new OrderConsignmentEntryView({ ...request, model });
    this.listenTo(line, 'checkForCancelOrReturn', () => this.onCheckLine(line));
    this.listenTo(line.choice, 'change', this.checkActions);
    this.addSubView(name, line);
    this.orderEntries.push(line);
    line.render();
  }
}
