import { __, context, NavigationModalView, type NavigationModalViewOptions } from '#framework';
import { AppNavigationView } from '#shell';
import type { PlaceOrder } from '../models/PlaceOrder';
import { CheckoutResumePage } from './CheckoutResumePage';

interface CheckoutResumeModalViewOptions extends NavigationModalViewOptions<PlaceOrder> {
  /** The order, with what the server has written about it. */
  model: PlaceOrder;
}

/** Thanks for an order, above everything else. Triggers "close", and leads home then. */
export class CheckoutResumeModalView extends NavigationModalView<PlaceOrder> {
  private page: CheckoutResumePage;

  constructor(options: CheckoutResumeModalViewOptions) {
    super({ navigationViewClass: AppNavigationView, ...options });
    const { state } = this;
    this.el.ariaLabel = __('Riepilogo ordine');
    this.page = new CheckoutResumePage({ state, model: options.model });
    this.listenTo(this.page, 'close', this.close);
    this.listenTo(this.viewstack, 'popped', view => view === this && this.leadHome());
  }

  addClass() {
    return 'checkout-resume-modal';
  }

  onRender(rendered: boolean) {
    super.onRender(rendered);
    if (!rendered) this.page.viewstack.pushView(this.page);
  }

  /** However it was closed: below lies the cart that is an order now. */
  private leadHome() {
    this.trigger('close');
    const { tabs } = context;
    for (const tab of ['home', 'search']) tabs.clearChildViews(tab);
    tabs.navigate('home');
  }
}
