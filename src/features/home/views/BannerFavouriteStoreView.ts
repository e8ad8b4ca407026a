/*
 * Shows the favourite store as a card with map, contacts and opening times, or an invitation to
 * choose one. Events of the store list lead to a render, which notices when the store has changed
 * and then resets the map and the answer about the cart. Changes of the cart, the districts or the
 * store ask for a new check, which waits for a pause and for the banner to be in sight. The answer
 * is kept in the view and rendered with the card. The button on the card checks once more before
 * it chooses the store and opens the cart.
 */
import { html, nothing } from 'lit-html';
import { ImageContainerView } from '#buttons';
import { __, context, pubsub } from '#framework';
import {
  callNumber,
  getStaticMapUrl,
  openNativeMap,
  openUrlOrAppActionUrl,
  richText,
  whileBusy,
} from '#shell';
import type { Cart } from '../../cart/models/Cart';
import { askAboutServices } from '../../cart/models/warnOfServices';
import { loadDistricts } from '../../stores/models/loadDistricts';
import { fetchStores } from '../../stores/models/loadStores';
import { readLines } from '../../stores/models/openingTimes';
import type { Store } from '../../stores/models/Store';
import type { Stores } from '../../stores/models/Stores';
import type { BannerSize } from '../models/BannerAttributes';
import { BannerView, type BannerViewOptions } from './BannerView';
import { addPictureAt } from './bannerPicture';
import { type Introduction, introduction } from './introduction';
import { addShareButton } from './shareButton';
import './BannerFavouriteStoreView.css';

/**
 * What the template needs, gathered by the view. The map is an element that the view keeps, so it
 * moves into each new card instead of being built again.
 */
interface StoreCard {
  store: Store;
  map: HTMLElement;
  /** Whether the cart can be collected there. Missing while there is nothing to collect. */
  isAvailable?: boolean;
  onOpen(): void;
  onCall(): void;
  onShowWay(event: Event): void;
  onCollect(): void;
}

/**
 * Lays out the card without state of its own. The route button lies within the header, whose click
 * opens the store's page, so its handler gets the event in order to stop it there.
 */
const storeCard = (card: StoreCard) => {
  const { store, map, isAvailable, onOpen, onCall, onShowWay, onCollect } = card;
  const { nameForWeb, address, openingTimes } = store.attributes;
  return html`
    <div class="map" @click=${onOpen}>${map}</div>
    <div class="store">
      <header @click=${onOpen}>
        <button class="open"><b>${nameForWeb}</b> ${store.getAddressString()}</button>
        <button class="tool-button" aria-label=${__('Calcola percorso')} @click=${onShowWay}>
          <i class="nvt-icon-locator"></i>
        </button>
      </header>
      <p class="contacts">
        ${address?.phone ? phone(address.phone, onCall) : nothing}
        ${distance(store.describeDistance(), onShowWay)}
      </p>
      <p class="times">${richText(readLines(openingTimes))}</p>
      ${isAvailable === undefined ? nothing : availability(isAvailable, onCollect)}
    </div>`;
};

const phone = (number: string, onCall: () => void) => html`
  <button @click=${onCall}><i class="icon-phone"></i> ${__('Chiama')}</button>
  <span>Tel. ${number}</span>`;

/**
 * An empty text leaves out the whole button, so no icon stands there without a distance.
 */
const distance = (text: string, onShowWay: (event: Event) => void) =>
  text ? html`<button @click=${onShowWay}><i class="icon-route"></i> ${text}</button>` : nothing;

const availability = (isAvailable: boolean, onCollect: () => void) =>
  isAvailable
    ? html`
        <p class="availability">${__('Disponibile per il ritiro entro 5 gg lavorativi')}</p>
        <button class="main-action collect" @click=${onCollect}>${__('Spedisci qui')}</button>`
    : html`<p class="availability">${__('Non disponibile al ritiro in negozio')}</p>`;

/** How far the middle of the map lies south of the store. */
const mapOffsets: { [Size in BannerSize]?: number } = { '2x1': -0.02, '3x2': -0.02, '1x2': -0.04 };

/** A cart fires many events at once. In ms. */
const CHECK_DELAY = 1000;

/** The shopper's favourite store, and whether the cart can be collected there. */
export class BannerFavouriteStoreView extends BannerView {
  declare collection: Stores;
  private map = new ImageContainerView({ size: 'cover' });
  /**
   * Made at the first invitation and reused afterwards, so that further renders don't add another
   * picture and share button.
   */
  private placeholder?: Pick<Introduction, 'picture' | 'shareButton'>;
  /**
   * Undefined until the first render, null when there is no favourite. The difference makes the
   * first render count as a change in either case.
   */
  private shownStore?: Store | null;
  /** Whether the cart can be collected in that store, as far as it is known. */
  private isAvailable?: boolean;
  /**
   * Stays set from the moment something changes until the check runs, so a change out of sight
   * isn't lost.
   */
  private mustCheck = false;
  private checkTimer = 0;

  constructor(options: BannerViewOptions) {
    super(options);
    if (!this.collection) {
      fetchStores(context, () => {}); // makes the list, and fills it when there is time
      this.collection = context.collections.stores;
    }
    loadDistricts(context, () => {});
    // The districts may arrive after a first answer, so their arrival counts as a reason to ask
    // again.
    this.listenTo(context.collections.districts, 'reset', this.checkAvailability);
    this.addSubView('staticMapImage', this.map);
    this.listenTo(this.collection, 'change:favourite change:openingTimes', this.render);
    this.listenTo(this.collection, 'sync reset', this.onStoresSync);
    // The cart may open after the banner was made. One that is already there is followed by the
    // next line.
    this.listenTo(pubsub, 'cart:open', this.followCart);
    if (context.cart) this.followCart(context.cart);
    this.debounce('onOpenStorePage');
    this.debounce('onCallClick');
    this.debounce('onDeliveryInStoreButtonClick');
  }

  addClass() {
    return 'banner-favourite-store';
  }

  onRender() {
    const store = this.collection.getFavouriteStore();
    // Must come before the class and the card are set: it drops the answer that belonged to the
    // former store.
    if (store !== this.shownStore) this.changeStore(store);
    this.el.hidden = !store && this.isSmartphone;
    this.el.classList.toggle('available', Boolean(this.isAvailable));
    this.renderTemplate(store ? this.createCard(store) : this.createPlaceholder());
  }

  /** Asks the server soon, or when the shopper sees the banner again. */
  checkAvailability() {
    this.mustCheck = true;
    // Restarts the wait. With events at 0, 300 and 900 ms the check runs once, at 1900 ms.
    clearTimeout(this.checkTimer);
    if (this.isInSight) this.checkTimer = window.setTimeout(() => this.checkNow(), CHECK_DELAY);
  }

  /**
   * Coming back into sight starts the full delay again, and only if a check is still owed.
   */
  onSightChange(isInSight: boolean) {
    if (isInSight && this.mustCheck) this.checkAvailability();
  }

  /**
   * Without an argument the line about collecting disappears. Before the first render the value is
   * just kept, and that render will use it.
   */
  renderAvailability(isAvailable?: boolean) {
    this.isAvailable = isAvailable;
    if (this.rendered) this.render();
  }

  /** A single store is no news: its own page has loaded it. */
  onStoresSync(source: unknown) {
    if (source === this.collection) this.render();
  }

  /**
   * A store that is already chosen leads straight to the cart. Otherwise the shopper answers the
   * question about services first, and the store is chosen only after a yes. If no store can be
   * found for the cart, the banner stays where it is.
   */
  async onDeliveryInStoreButtonClick() {
    const store = this.collection.getFavouriteStore();
    const { cart } = context;
    if (!store || !cart) return;
    const isChosen = cart.getDeliveryStore('code') === store.get('code');
    if (!isChosen && !(await askAboutServices(cart))) return;
    if (isChosen || (await whileBusy(chooseStore(cart, store)))) context.tabs.navigate('cart');
  }

  onCallClick() {
    const number = this.collection.getFavouriteStore()?.get('address')?.phone;
    if (number) callNumber(number);
  }

  onOpenStorePage() {
    const store = this.collection.getFavouriteStore();
    if (store) context.page.navigate(`store/${store.id}`, { trigger: true });
  }

  /** The store's page stays closed. */
  onGoToNativeMap(event: Event) {
    event.stopPropagation();
    openNativeMap(this.collection.getFavouriteStore()?.get('geoPoint'));
  }

  onClickPlaceholder() {
    openUrlOrAppActionUrl(this.model.get('appActionUrl'), { state: this.state });
  }

  /**
   * A timer left running would call the check on a view that is gone.
   */
  onDestroy() {
    super.onDestroy();
    clearTimeout(this.checkTimer);
  }

  /**
   * Listens to any event of the lines, since a changed line can change the answer. The delay in
   * checkAvailability gathers them.
   */
  private followCart(cart: Cart) {
    this.listenTo(cart, 'sync', this.checkAvailability);
    this.listenTo(cart.entries, 'all', this.checkAvailability);
  }

  private changeStore(store: Store | null) {
    this.shownStore = store;
    // Unknown again, or the card would show the former store's answer until the new one comes.
    this.isAvailable = undefined;
    if (!store) return;
    const { lat, lng } = store.attributes;
    // A size without an entry gives undefined: '1x2' shifts the map by -0.04, while '1x1', also
    // used when the size is missing, has no shift.
    const offset = mapOffsets[this.model.get('size') ?? '1x1'];
    // Without both coordinates the picture is cleared, so the former store's map doesn't remain. A
    // coordinate of 0 counts as missing.
    this.map.setSource(lat && lng ? getStaticMapUrl(lat, lng, offset) : null);
    this.map.render();
    this.checkAvailability();
  }

  private checkNow() {
    // Lowered before the request, so that a change during the request raises it again and isn't
    // wiped out by the answer.
    this.mustCheck = false;
    const store = this.shownStore;
    const { cart } = context;
    // With nothing to collect the answer is undefined, not false: the card then says nothing
    // instead of refusing.
    if (!store || !cart || cart.isEmpty()) return this.renderAvailability();
    store.checkCartAvailability(cart, (_failure, isAvailable) => {
      // The favourite may have changed while the request ran. An answer about another store is
      // dropped.
      if (store === this.shownStore) this.renderAvailability(isAvailable);
    });
  }

  private createCard(store: Store) {
    return storeCard({
      store,
      map: this.map.el,
      isAvailable: this.isAvailable,
      onOpen: () => this.onOpenStorePage(),
      onCall: () => this.onCallClick(),
      onShowWay: event => this.onGoToNativeMap(event),
      onCollect: () => this.onDeliveryInStoreButtonClick(),
    });
  }

  /** Invites the shopper to choose a store. */
  private createPlaceholder() {
    const { title, backgroundImage, flagDarkText, appActionUrl } = this.model.attributes;
    this.placeholder ??= {
      picture: backgroundImage && addPictureAt(this, backgroundImage.url, 'cover'),
      shareButton: addShareButton(this),
    };
    return introduction({
      ...this.placeholder,
      title,
      isDark: Boolean(flagDarkText || !backgroundImage),
      onTap: appActionUrl ? () => this.onClickPlaceholder() : undefined,
    });
  }
}

/** Has the cart collected in a store, and tells whether that can be done. */
async function chooseStore(cart: Cart, store: Store) {
  // Asks again rather than relying on the answer shown, because the cart needs the store that
  // comes with the reply. A failure isn't thrown here: without a store the result is false. A
  // refusal by the cart itself does reject.
  const place = await new Promise<Store | undefined>(resolve =>
    store.checkCartAvailability(cart, (_failure, _isAvailable, found) => resolve(found)),
  );
  if (!place) return false;
  await cart.chooseStore(place);
  return true;
}
