/*
 * Shows whether an order is collected in a store or sent home, and carries out a change between
 * the two. The templates take what they show from the cart and the pick-up setting, and are drawn
 * again when either changes. A tap opens a chooser page, whose event starts a request on the cart.
 * Both kinds of choice then pass through one method, which prepares the order again, clears the
 * way to pay, tells the parent by an event and closes the chooser.
 */
import { html, nothing } from 'lit-html';
import {
  __,
  AppView,
  ask,
  type BaseViewOptions,
  context,
  money,
  type PageView,
  pubsub,
} from '#framework';
import { askFirst, report, whileBusy } from '#shell';
import type { ServerAnswer } from '../../../shell/views/notifications/messages';
import { HomeDeliveriesMethodPage, StoreDeliveryPage } from '../../cart';
import type { Cart } from '../../cart/models/Cart';
import { warnOfServices } from '../../cart/models/warnOfServices';
import type { Store } from '../../stores/models/Store';
import { openDetailPage } from '../controllers/openDetailPage';
import { describeContents } from '../models/describeCart';
import type { PlaceOrder } from '../models/PlaceOrder';
import './CheckoutDeliveryMethodsView.css';

interface CheckoutDeliveryMethodsViewOptions extends BaseViewOptions<Cart> {
  model: Cart;
  order: PlaceOrder;
}

/** Where the order comes to the shopper: a chooser for each is behind its tile. */
type Place = 'store' | 'home';

const placeNames: Record<Place, string> = {
  store: 'Ritira in negozio',
  home: 'Consegna a domicilio',
};

interface DeliveryMethods {
  cart: Cart;
  /** The retailer gives out orders in stores at present. */
  hasPickUp: boolean;
  onStore(): void;
  onHome(): void;
  onExplainPickUp(event: Event): void;
}

const deliveryMethods = (screen: DeliveryMethods) => {
  const { cart, hasPickUp, onStore, onHome } = screen;
  // Whatever is not "HOME" counts as the store, a missing mode included, so one of the two tiles
  // is pressed at all times.
  const place = cart.getDeliveryMode('group') === 'HOME' ? 'home' : 'store';
  const canCollect = hasPickUp && !cart.isPickUpStoreDisabled();
  const problem = cart.findDeliveryProblem();
  // storeCard takes the store for granted, so it may be drawn only after this check has found a
  // code. A problem rules the card out, and missingStore stands in its place.
  const hasStore = place === 'store' && canCollect && !problem && cart.getDeliveryStore('code');
  return html`
    <h2><small>${__('SCEGLI METODO DI SPEDIZIONE')}</small> ${__(placeNames[place])}</h2>
    <div class="choices">
      ${tile({ place: 'store', isChosen: place === 'store', isPossible: canCollect, onTap: onStore })}
      ${tile({ place: 'home', isChosen: place === 'home', isPossible: !cart.isStoreServiceCart(), onTap: onHome })}
    </div>
    ${place === 'home' ? homeCard(cart, onHome) : nothing}
    ${hasStore ? storeCard(screen) : nothing}
    ${problem ? missingStore(problem, onStore) : nothing}`;
};

interface Tile {
  place: Place;
  isChosen: boolean;
  /** An impossible one says why when it is tapped. */
  isPossible: boolean;
  onTap(): void;
}

const tile = ({ place, isChosen, isPossible, onTap }: Tile) => html`
  <button
    class=${isPossible ? '' : 'disabled'}
    aria-label=${__(placeNames[place])}
    aria-pressed=${isChosen}
    @click=${onTap}
  ><i class=${place === 'store' ? 'icon-shop' : 'icon-delivery'}></i></button>`;

const homeCard = (cart: Cart, onTap: () => void) => {
  // Without a mode or a title the text is empty, and the calls below still work on it. A title
  // "CONSEGNA ESPRESSA" is shown as "Consegna espressa".
  const { title = '' } = cart.getDeliveryMode() ?? {};
  return html`
    <button class="detail" @click=${onTap}>
      <i class="icon-parcel"></i>
      <span><b>${title.charAt(0).toUpperCase()}${title.slice(1).toLowerCase()}</b><br>${writePrice(cart)}</span>
      <i class="icon-arrow-right"></i>
    </button>`;
};

/** The delivery of the products and that of their services. */
function writePrice({ attributes }: Cart) {
  const products = attributes.deliveryProductCost?.value ?? 0;
  const services = attributes.deliveryServicesCost?.value ?? 0;
  // Costs of 4.90 and 10 are written as a sum, 4.90 and 0 as the first alone, and 0 and 15 as the
  // second alone. With neither, services is 0 and the price reads zero.
  if (products <= 0) return money(services);
  return services > 0 ? html`${money(products)} + ${money(services)}` : money(products);
}

/**
 * The whole card reacts to a tap. The edit button has no handler of its own: its click bubbles up
 * to the surrounding element, while the pick-up button stops its own click there.
 */
const storeCard = ({ cart, onStore, onExplainPickUp }: DeliveryMethods) => {
  const { nameForWeb, address = {} } = cart.getDeliveryStore()!;
  const { formattedAddress, phone, fax } = address;
  return html`
    <div class="detail" @click=${onStore}>
      <i class="icon-zelvaro"></i>
      <span>
        <span class="service">
          <button @click=${onExplainPickUp}>${__('Ritira in negozio')}</button>
          <small>${__('Sempre gratuito')}</small>
        </span>
        <b>${nameForWeb}</b><br>
        ${formattedAddress}<br>
        ${phone ? `${__('Tel.')} ${phone}` : nothing}${fax ? ` / ${__('Fax.')} ${fax}` : nothing}
      </span>
      <button class="tool-button edit" aria-label=${__('Cambia negozio')}>
        <i class="icon-edit"></i>
      </button>
    </div>`;
};

const missingStore = (problem: string, onTap: () => void) => html`
  <button class="detail missing" @click=${onTap}>
    <i class="icon-shop"></i> <span>${problem}</span> <i class="icon-arrow-right"></i>
  </button>`;

const pickUpSteps = [
  '1. Scegli il servizio Ritira in negozio',
  '2. Trova il negozio più vicino a te',
  '3. Attendi la mail della disponibilità al ritiro prima di recarti in negozio',
  "4. Hai ricevuto l'email? Il tuo prodotto ti sta aspettando, vieni a ritirarlo!",
].join('\n');

/**
 * How the order comes to the shopper. Triggers "delivery-change" (whether it can be paid in the
 * store) after another choice.
 */
export class CheckoutDeliveryMethodsView extends AppView<Cart> {
  declare options: CheckoutDeliveryMethodsViewOptions;
  declare model: Cart;

  constructor(options: CheckoutDeliveryMethodsViewOptions) {
    super(options);
    // CheckoutPage scrolls to the element whose data-field equals the field of a validation error,
    // so this name has to match that of the error.
    this.el.dataset.field = 'deliveryStore';
    // Each run of these two empties a collection and may open a page, so quick repeated taps are
    // gathered.
    this.debounce('onPickUp');
    this.debounce('onHomeDelivery');
    this.listenTo(this.model, 'change', this.render);
    this.listenTo(context.configuration, 'change:storePickupEnabled', this.render);
  }

  addClass() {
    return 'checkout-section checkout-delivery-methods';
  }

  onRender() {
    const methods = deliveryMethods({
      cart: this.model,
      hasPickUp: context.configuration.pickupInStore(),
      onStore: () => this.onPickUp(),
      onHome: () => this.onHomeDelivery(),
      onExplainPickUp: event => this.onPickUpShowInfo(event),
    });
    this.renderTemplate(methods);
  }

  onPickUpShowInfo(event: Event) {
    // The button lies inside the store card, whose own click handler would open the store chooser
    // on top of the explanation.
    event.stopPropagation();
    pubsub.trigger('notify', __(pickUpSteps), {
      autohide: false,
      view: 'NotificationInformationView',
    });
  }

  onPickUp() {
    const { model: cart } = this;
    // An impossible tile is only styled as disabled and can still be tapped, so both conditions
    // are tested again here, each with its own message.
    if (!context.configuration.pickupInStore()) {
      const message = 'Il ritiro presso un nostro punto vendita è momentaneamente sospeso.';
      pubsub.trigger('error', __(message));
      return;
    }
    if (cart.isPickUpStoreDisabled()) {
      const message =
        'Il carrello contiene prodotti non compatibili con il ritiro presso un nostro punto vendita.';
      pubsub.trigger('error', __(message));
      return;
    }
    warnOfServices(cart);

    const { deliveryStores, deliveryStoresCloseToYou } = cart;
    // The chooser gets the cart's own collection, not a new one, so stores from an earlier search
    // would still be in it.
    deliveryStores.reset();
    openDetailPage(this.state!, place => {
      const page = new StoreDeliveryPage({ ...place, deliveryStores, deliveryStoresCloseToYou });
      // The call to on gives back the page itself, so the listener is in place before
      // openDetailPage receives the page.
      return page.on('storeSelected', (store: Store) => this.onStoreSelected(store, page));
    });
    this.report('click_on_pick_up_shipping');
  }

  async onHomeDelivery() {
    const { model: cart } = this;
    if (cart.isStoreServiceCart()) return;
    // The question comes before anything is reset or fetched: a shopper who declines keeps the
    // cart as it was.
    if (cart.checkContainProductsService() && !(await askToRemoveServices())) return;

    const { deliveryMethods: collection } = cart;
    collection.reset();
    const network = 'deliveryMethods';
    // Unlike the store chooser, this one opens only after its list has been asked for. A falsy
    // result ends the method with no page opened.
    if (!(await whileBusy(ask(handlers => collection.fetch({ network, ...handlers }))))) return;
    openDetailPage(this.state!, place => {
      const page = new HomeDeliveriesMethodPage({
        ...place,
        collection,
        cart,
        swipeBackBoundaryWidth: 20,
      });
      return page.on('homeDeliverySelected', mode =>
        this.change(page, cart.chooseHomeDelivery(mode)),
      );
    });
  }

  async onStoreSelected(store: Store, page: PageView) {
    const { model: cart } = this;
    const isChanged = await this.change(page, cart.chooseStore(store));
    // Counted only once the change has gone through, and not when a request failed and the chooser
    // stayed open.
    if (isChanged) this.report('select_store_in_checkout');
  }

  /** Prepares the order anew after a change of the cart, and goes back to the checkout. */
  private async change(page: PageView, choice: Promise<unknown>) {
    const { model: cart } = this;
    const { order } = this.options;
    // The order of these steps matters. The choice, already under way when it is handed in, must
    // succeed first; then the order learns whether the store takes payment, and only then is it
    // prepared. If preparing fails, the order still has the right flag for the store the cart has
    // by now.
    const changing = async () => {
      const answer = await choice;
      // As far as the store tells: the next answers may not come.
      order.setPayableInStore(cart.deliveryStore.isEnableStorePayment());
      await cart.prepareOrder(order);
      // Wrapped in an object so that the result is truthy even for an empty answer: the test below
      // asks for success, not for content.
      return { answer };
    };
    const changed = await whileBusy(changing());
    // After a failure the chooser stays open for another try, and the way to pay chosen before is
    // left alone.
    if (!changed) return false;
    // There may be other ways to pay now: the shopper chooses again.
    order.set({ paymentModeCode: null, creditCardToken: null }, { silent: true });
    // Fired by hand after the silent set, so listeners hear of it once for both values, and also
    // when both were null already, where a plain set would stay quiet.
    order.trigger('change:paymentModeCode', order).trigger('change', order);
    this.trigger('delivery-change', order.isPickUpStore);
    pubsub.trigger('notify', changed.answer as ServerAnswer);
    page.viewstack.popViewToInstance(page, { animated: true });
    return true;
  }

  private report(event: 'click_on_pick_up_shipping' | 'select_store_in_checkout') {
    // Turns a null store into undefined for the report.
    const store = this.model.get('deliveryStore') ?? undefined;
    // The bare name is the imported function, not this method calling itself.
    report(event, { data: { ...describeContents(this.model), store } });
  }
}

/** Some products can only be had in a store. */
function askToRemoveServices() {
  // onHomeDelivery goes on only if this resolves to something truthy.
  return askFirst({
    title: __('Attenzione'),
    message: __(
      'Il tuo carrello contiene uno o più prodotti evadibili solamente in negozio. Se selezioni la spedizione a domicilio i prodotti verranno rimossi dal tuo carrello.',
    ),
    confirm: __('Ok, continua!'),
    customClass: 'bigger-content',
  });
}
