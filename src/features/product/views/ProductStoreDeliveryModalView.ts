/*
 * Opens the store page for a product inside a modal, and turns the chosen store into the
 * collection point of the whole cart. The page reports the choice by an event; the modal then puts
 * the product in the cart if needed, checks the store against all of the cart, and navigates
 * there. When the store can't serve the cart, it asks for home delivery instead and raises an
 * error with the text for the shopper.
 */
import {
  __,
  call,
  context,
  NavigationModalView,
  type NavigationModalViewOptions,
  pubsub,
} from '#framework';
import { AppNavigationView, whileBusy } from '#shell';
import type { StoreChooserPage } from '../../cart';
import { openCart } from '../../cart/models/loadCart';
import { isSameDelivery, tellLosses } from '../../cart/models/losses';
import type { Product } from '../../catalogue/models/Product';
import type { ProductDeliveryStores } from '../../stores/models/ProductDeliveryStores';
import type { Store } from '../../stores/models/Store';
import { getCategoryLook } from './getCategoryLook';
import { ProductStoreDeliveryPage } from './ProductStoreDeliveryPage';

interface ProductStoreDeliveryModalViewOptions extends NavigationModalViewOptions<Product> {
  collection: ProductDeliveryStores;
  collectionCloseToYou: ProductDeliveryStores;
  classNameByCategory?: string;
}

const notForWholeCart =
  'Hai altri prodotti nel carrello che non sono disponibili nel negozio selezionato. Controlla la disponibilità in un altro negozio.';
const notForAllPieces =
  'Il negozio selezionato non ha tutti i pezzi che hai nel carrello. Controlla la disponibilità in un altro negozio.';

/**
 * Shows where the product can be collected, and has the cart collected with it in the store that the
 * shopper chooses. Triggers "cart:add" (product) when it wasn't in there.
 */
export class ProductStoreDeliveryModalView extends NavigationModalView<Product> {
  declare model: Product;

  private page: ProductStoreDeliveryPage;
  /**
   * Stays true from the first choice on, so a second tap can't start another change of the cart
   * alongside it.
   */
  private isChoosing = false;

  constructor(options: ProductStoreDeliveryModalViewOptions) {
    // The caller's options come last and may replace the navigation view.
    super({ navigationViewClass: AppNavigationView, ...options });
    const { model, state } = this;
    const { collection, collectionCloseToYou, classNameByCategory } = options;
    const look = getCategoryLook(model);
    this.el.classList.add(classNameByCategory ?? look.classNameByCategory);
    this.el.style.setProperty('--category-color', look.primaryColor);
    this.el.ariaLabel = __('Disponibilità');
    this.page = new ProductStoreDeliveryPage({
      state,
      model,
      animated: false,
      swipeBack: false,
      deliveryStores: collection,
      deliveryStoresCloseToYou: collectionCloseToYou,
    });
    this.addSubView('productStoreDeliveryPage', this.page);
    this.listenTo(this.page, 'storeSelected', this.onStoreSelected);
  }

  addClass() {
    return 'product-store-delivery-modal';
  }

  onRender(rendered: boolean) {
    super.onRender(rendered);
    // The page goes on the view stack at the first render only; a later one would push it a second
    // time.
    if (!rendered) this.page.viewstack.pushView(this.page);
  }

  onCancel() {
    this.close();
  }

  displayGeolocationError(failure: Parameters<StoreChooserPage['changeStatus']>[1]) {
    this.page.changeStatus(ProductStoreDeliveryPage.STATUS_DISABLED, failure);
  }

  /** One store at a time. The cart tells in any case what has become of it. */
  async onStoreSelected(store?: Store) {
    if (!store || this.isChoosing) return;
    this.isChoosing = true;
    const analyticsDimmensionStoreCodeForDeliveryStore = store.get('code');
    // Silent, because a change event would redraw the sections that listen to this product.
    this.model.set({ analyticsDimmensionStoreCodeForDeliveryStore }, { silent: true });
    await whileBusy(this.collectIn(store));
    context.page.navigate('cart', { trigger: true });
  }

  /**
   * Resolves once the store is chosen and throws in every other case. The product is added before
   * the check, so that the check covers it too.
   */
  private async collectIn(store: Store) {
    const { model } = this;
    const cart = await openCart();
    await cart.open();
    // Taken before anything changes, as the state that later messages compare the cart with.
    const delivery = cart.describeDelivery();
    try {
      // A product that is already in the cart keeps its number of pieces; otherwise one piece is
      // added.
      if (!cart.entries.countPieces().has(model.get('code'))) {
        await cart.add(model, 1, { about: ['delivery'] });
        pubsub.trigger('notify', model);
        this.trigger('cart:add', model);
        context.vibrate();
      }
      if (await call(done => store.checkCartAvailability(cart, done))) {
        const { deliveryStores } = cart;
        // A store the cart already lists is used as it is; otherwise one is added from this
        // store's data, since the object at hand belongs to another collection.
        await cart.chooseStore(deliveryStores.get(store.id) ?? deliveryStores.add(store.toJSON()));
        return;
      }
    } catch (failure) {
      // Tells what the cart has lost since the delivery was described, then passes the failure on
      // to the caller.
      tellLosses(cart, { things: {}, delivery });
      throw failure;
    }
    // A failure here is swallowed, so that the shopper still learns why the store was refused.
    await cart.deliverHome().catch(() => {});
    // The size counts different products, not pieces: three pieces of one product give 1, so the
    // message is about missing pieces rather than about other products.
    const isAlone = cart.entries.countPieces().size === 1;
    const problem = __(isAlone ? notForAllPieces : notForWholeCart);
    // The explanation of the delivery is added on a second line only when the delivery differs
    // from the one at the start.
    const isKept = isSameDelivery(delivery, cart.describeDelivery());
    throw new Error(isKept ? problem : `${problem}\n${cart.explainDelivery(delivery)}`);
  }
}
