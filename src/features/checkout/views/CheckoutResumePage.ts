/*
 * Joins a navigation bar and the order's summary, and turns a tap on the bar's left button or the
 * summary's own close into the same "close" event. The page doesn't leave by itself; whoever
 * opened it listens and closes.
 */
import { __, PageView, type PageViewOptions } from '#framework';
import { createPageBar } from '#shell';
import type { PlaceOrder } from '../models/PlaceOrder';
import { CheckoutResumeView } from './CheckoutResumeView';

/** The summary of an order. Triggers "close" when the shopper has seen enough. */
export class CheckoutResumePage extends PageView<PlaceOrder> {
  protected barColor = 'C0';

  constructor(options: PageViewOptions<PlaceOrder>) {
    super({ ...options, animated: false, swipeBack: false });
    const bar = createPageBar(this, {
      center: __('Riepilogo ordine'),
      addClass: 'checkout-resume-bar',
      layout: 'modal',
      popViewOnBackButton: false,
    });
    const summary = new CheckoutResumeView({ model: this.model });
    this.addSubView('navigationBar', bar);
    this.addSubView('summary', summary);
    this.listenTo(bar, 'leftClick', () => this.trigger('close'));
    this.listenTo(summary, 'close', () => this.trigger('close'));
  }

  addClass() {
    return 'checkout-resume-page';
  }

  onRender(rendered: boolean) {
    // Appending belongs to the first render; later ones leave the summary where it is.
    if (!rendered) this.el.append(this.getSubView<CheckoutResumeView>('summary')!.render().el);
  }

  onBeforePop() {
    this.closeKeyboard();
    super.onBeforePop();
  }
}
