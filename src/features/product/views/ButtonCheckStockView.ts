import { html } from 'lit-html';
import { ButtonView } from '#buttons';
import { __, type BaseViewOptions, call, context, isCalledOff, pubsub } from '#framework';
import { coverApp, loadCode, report } from '#shell';
import { warnOfServices } from '../../cart/models/warnOfServices';
import type { Product } from '../../catalogue/models/Product';
import './ButtonCheckStockView.css';

interface ButtonCheckStockViewOptions extends BaseViewOptions<Product> {
  label?: string;
  customClass?: string;
  /** The class of the product's category, which colours the dialog. */
  classNameByCategory?: string;
}

/** Asks in which stores the product can be collected. It is there as long as any store hands out. */
export class ButtonCheckStockView extends ButtonView<Product, ButtonCheckStockViewOptions> {
  declare model: Product;

  /** Unknown until somebody calls `show` or `hide`. */
  private inStock?: boolean;

  constructor(options: ButtonCheckStockViewOptions) {
    super(options);
    this.listenTo(context.configuration, 'change:storePickupEnabled', this.render);
  }

  addClass() {
    return 'button-check-stock';
  }

  onRender(rendered: boolean) {
    const { label = '', customClass } = this.options;
    this.el.hidden = !context.configuration.pickupInStore() || this.inStock === false;
    if (rendered) return;
    this.el.classList.add('button-check-stock-big');
    if (customClass) this.el.classList.add(customClass);
    this.renderTemplate(html`<span class="check-stock-label">${label}</span>`);
  }

  hide() {
    this.inStock = false;
    this.render();
  }

  show() {
    this.inStock = true;
    this.render();
  }

  /** Opens the dialog and looks for the stores near the shopper. */
  showStocksPage() {
    // All in one: a cover that has begun to go doesn't come back for the next work.
    return coverApp(this.openStores());
  }

  protected onTap() {
    this.showStocksPage();
  }

  private async openStores() {
    const { model } = this;
    const { classNameByCategory } = this.options;
    const code = await loadCode(() => import('./ProductStoreDeliveryModalView'));
    if (!code) return;
    const modal = new code.ProductStoreDeliveryModalView({
      model,
      collection: model.deliveryStores,
      collectionCloseToYou: model.deliveryStoresCloseToYou,
      classNameByCategory,
    });
    context.viewstack.pushView(modal, { animated: true });

    const product = model.toAnalytics();
    report('availabilityCheck', product);
    try {
      await call(done => model.checkDeliveryStoresAvailableFromCurrentPosition(done));
    } catch (failure) {
      if (isCalledOff(failure)) return; // the dialog has begun to look anew
      const { message } = failure as { message?: string };
      if (!message || message === 'Timeout expired') {
        pubsub.trigger('error', __('Geolocalizzazione non disponibile'));
      }
      return modal.displayGeolocationError(failure as JQuery.jqXHR);
    } finally {
      warnOfServices(context.cart); // the last notice before the choice
    }
    const stores = model.deliveryStoresCloseToYou.toAnalytics();
    report('availabilityList', { ...stores, product, type: 'nearest' });
  }
}
