/*
 * Puts a title bar above the list of saved cards. The collection comes in with the options and is
 * handed on to the list view; the bar's left button becomes a "close" event for whoever shows the
 * page.
 */
import { __, PageView, type PageViewOptions } from '#framework';
import { createPageBar } from '#shell';
import type { TokenPaymentMethods } from '../../cart/models/CartPaymentMethods';
import { PaymentMethodsListView } from './PaymentMethodsListView';

interface PaymentMethodsPageOptions extends PageViewOptions {
  collection: TokenPaymentMethods;
  /** "modal" in a dialog. */
  layout?: string;
}

/** The shopper's saved cards. Triggers "close" when its bar leads away. */
export class PaymentMethodsPage extends PageView {
  /**
   * Declared for its type only, so that the collection set by the parent constructor isn't
   * overwritten.
   */
  declare collection: TokenPaymentMethods;

  protected barColor = 'C0';

  constructor(options: PaymentMethodsPageOptions) {
    super(options);
    const { layout } = options;
    const bar = createPageBar(this, { center: __('Le tue carte di credito'), layout });
    this.addSubView('navigationBar', bar);
    this.listenTo(bar, 'leftClick', () => this.trigger('close'));
    this.addSubView('list', new PaymentMethodsListView({ collection: this.collection }));
  }

  addClass() {
    return 'payment-methods-page';
  }

  onRender(rendered: boolean) {
    // The list is appended on the first render only; a second time would render it again for
    // nothing.
    if (!rendered) this.el.append(this.getSubView('list')!.render().el);
  }
}
