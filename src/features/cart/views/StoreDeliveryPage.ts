import { __, context, pubsub } from '#framework';
import { createPageBar } from '#shell';
import { StoreChooserPage, type StoreChooserPageOptions } from './StoreChooserPage';

interface StoreDeliveryPageOptions extends StoreChooserPageOptions {
  /** "large" in the dialog of a tablet. */
  layout?: string;
}

/** Where the cart can be collected. It only tells of the choice: who has opened it changes the cart. */
export class StoreDeliveryPage extends StoreChooserPage {
  declare options: StoreDeliveryPageOptions;

  constructor(options: StoreDeliveryPageOptions) {
    super(options);
    const bar = createPageBar(this, {
      layout: options.layout,
      addClass: 'home-delivery-page-navigation-bar',
      center: __('Ritira in negozio'),
    });
    this.addSubView('navigationBar', bar);
  }

  addClass() {
    return 'store-delivery-page';
  }

  onRender(rendered: boolean) {
    super.onRender(rendered);
    if (!rendered) this.onResume();
  }

  onBeforePop() {
    super.onBeforePop();
    // Whoever leaves without a store hears again what a store doesn't do.
    context.servicesOverallChecked = Boolean(context.cart?.isDeliveryModePickUpStoreSync());
  }

  /** From now on the shopper may come back with a position. */
  onSettingsButtonClicked() {
    this.listenTo(pubsub, 'resume', this.onResume);
    super.onSettingsButtonClicked();
  }

  changeStatus(...args: Parameters<StoreChooserPage['changeStatus']>) {
    super.changeStatus(...args);
    const [status] = args;
    if (status === StoreChooserPage.STATUS_ENABLED) this.stopListening(pubsub, 'resume');
  }
}
