/*
 * Draws the page of one store and answers the taps on it. Small template functions turn the store
 * and a set of callbacks into two halves, the contacts and the offer, while the page class
 * supplies the callbacks and the values that don't come from the store. It renders again whenever
 * the model changes or the shopper signs in or out. Banners and carousels take longer to get
 * ready, so they are guarded and kept across renders until their source changes. The handlers pass
 * on to the map, the phone, the browser or another page, and only the favourite is written back.
 */
import { html, nothing } from 'lit-html';
import { guard } from 'lit-html/directives/guard.js';
import { unsafeHTML } from 'lit-html/directives/unsafe-html.js';
import { until } from 'lit-html/directives/until.js';
import {
  __,
  call,
  context,
  env,
  ImagesModalView,
  ImageView,
  PageView,
  type PageViewOptions,
  pubsub,
} from '#framework';
import { openWithInAppBrowser } from '#platform';
import {
  callNumber,
  createPageBar,
  getStoreStaticMapUrl,
  inBackground,
  loadCode,
  openNativeMap,
  readBanner,
  readNumber,
  readUrl,
} from '#shell';
import { readLines, readTimes } from '../models/openingTimes';
import type { Store } from '../models/Store';
import './StoresListDetailPage.css';

/** Where the store is, and how to reach it. */
interface StoreContacts {
  store: Store;
  /**
   * The element belongs to the image view of the page, and the same one goes into each render.
   */
  map: HTMLElement;
  /**
   * Without it the map still shows, but the button for the route is hidden.
   */
  canLocate: boolean;
  isSignedIn: boolean;
  onShowRoute(): void;
  onMarkFavourite(): void;
  onCall(): void;
  onWrite(): void;
  onShowPlan(): void;
  onShowPhotos(): void;
}

const storeContacts = (contacts: StoreContacts) => html`
  ${contacts.store.has('geoPoint') ? surroundings(contacts) : nothing}
  ${header(contacts)}
  ${waysToReach(contacts)}`;

const surroundings = ({ map, canLocate, onShowRoute }: StoreContacts) => html`
  <div class="static-map">
    ${map}
    <button ?hidden=${!canLocate} @click=${onShowRoute}>
      <i class="icon-route"></i> ${__('Calcola Percorso')}
    </button>
  </div>`;

const header = ({ store, isSignedIn, onMarkFavourite }: StoreContacts) => {
  // An empty description leaves the paragraph out, as lit writes an empty string or undefined as
  // nothing.
  const distance = store.describeDistance();
  const isFavourite = store.isFavourite();
  return html`
    <header>
      <h1>${store.get('nameForWeb')}</h1>
      ${distance && html`<p class="distance"><i class="nvt-icon-locator"></i> ${distance}</p>`}
      <p class="address">${store.get('address')?.formattedAddress}</p>
      <button
        class="favourite-button ${isFavourite ? 'favourite' : ''}"
        ?hidden=${!isSignedIn}
        @click=${onMarkFavourite}
      >
        <i class=${isFavourite ? 'nvt-icon-heart-active' : 'nvt-icon-heart'}></i>
        ${isFavourite ? __('Rimuovi preferito') : __('Imposta preferito')}
      </button>
    </header>`;
};

/**
 * The third argument of an action is only tested for truth, so a phone number serves as well as a
 * flag. The handlers for calling and writing rely on this: their button exists only while there is
 * a number.
 */
const waysToReach = ({ store, onCall, onWrite, onShowPlan, onShowPhotos }: StoreContacts) => {
  const { address, whatsappContact } = store.attributes;
  const hasPhotos = store.images.getStoresImages().length > 0;
  return html`
    <div class="contacts">
      ${action('icon-phone', __('Chiama'), address?.phone, onCall)}
      ${action('icon-chat', 'WhatsApp', whatsappContact, onWrite)}
      ${action('nvt-icon-locator', __('Mappa del negozio'), store.enableIndoorMapping(), onShowPlan)}
      ${action('icon-photos', __('Foto del negozio'), hasPhotos, onShowPhotos)}
    </div>`;
};

/** A button that stands only where it has something to do. */
const action = (icon: string, text: string, isShown: unknown, onTap: () => void) =>
  isShown ? html`<button @click=${onTap}><i class=${icon}></i> ${text}</button>` : nothing;

/** What the store offers, and when. */
interface StoreOffer {
  store: Store;
  /**
   * This is a guarded directive rather than a template, hence the loose type.
   */
  carousels: unknown;
  onOpenSocial(address: string): void;
  onCollect(): void;
  onOpenClub(): void;
}

const storeOffer = (offer: StoreOffer) => {
  // A banner without markup takes no room, and one that is still being read shows nothing until it
  // is ready.
  const { topHtmlBanner, centerHtmlBanner, bottomHtmlBanner } = offer.store.attributes;
  return html`
    ${banner(topHtmlBanner)} ${banner(centerHtmlBanner)} ${social(offer)} ${services(offer)}
    ${openingTimes(offer.store)} ${offer.carousels} ${banner(bottomHtmlBanner)}`;
};

/** Read anew only when the retailer has changed it. */
const banner = (markup?: string | null) =>
  markup
    ? html`<div class="free-banner">${guard([markup], () => until(readBanner(markup, 'a img'), nothing))}</div>`
    : nothing;

const social = ({ store, onOpenSocial }: StoreOffer) => {
  const pages = [
    ['Facebook', store.get('facebookContact')],
    ['Twitter', store.get('twitterContact')],
    ['Instagram', store.get('instagramContact')],
  ].filter(([, address]) => address);
  // Without this a store with no addresses would show a heading above an empty row.
  if (pages.length === 0) return nothing;
  return html`
    <section class="social">
      <h2>I <i class="nvt-icon-heart-active" role="img" aria-label="love"></i> Social</h2>
      <div class="buttons">
        ${pages.map(([name, address]) => html`<button @click=${() => onOpenSocial(address!)}>${name}</button>`)}
      </div>
    </section>`;
};

const services = ({ store, onCollect, onOpenClub }: StoreOffer) => {
  // Either feature is enough, since both lead to the same page.
  const canCollect = store.isEnableBookingClickAndCollect() || store.isEnableStorePayment();
  const hasClub = store.isEnableZelvaroClub();
  // Booking and click and drive have no button of their own here, but they do make the section
  // appear. A store with only one of these shows both buttons disabled.
  if (!canCollect && !hasClub && !store.isEnableBooking() && !store.isEnableClickAndDrive()) {
    return nothing;
  }
  return html`
    <section class="services">
      <h2>${__('Servizi del Negozio')}</h2>
      <div class="buttons">
        <button ?disabled=${!canCollect} @click=${onCollect}>
          <i class="nvt-icon-tool-cart"></i> Clicca e Ritira
        </button>
        <button ?disabled=${!hasClub} @click=${onOpenClub}>
          <i class="icon-zelvaro"></i> Zelvaro Club
        </button>
      </div>
    </section>`;
};

/**
 * Each section needs its flag and a text. The regular times also lose their empty lines, while the
 * special ones keep the breaks as they were written.
 */
const openingTimes = ({ attributes }: Store) => [
  times(
    __('Orari di apertura'),
    attributes.openingTimesVisible && readLines(attributes.openingTimes),
  ),
  times(
    __('Apertura straordinaria'),
    attributes.specialOpeningsVisible && readTimes(attributes.specialOpenings),
  ),
  times(
    __('Chiusura straordinaria'),
    attributes.specialClosingVisible && readTimes(attributes.specialClosing),
  ),
];

/**
 * The markup is inserted as it is, without escaping. Whatever is passed here must have gone
 * through readTimes or readLines first, which strip the tags that aren't on their list.
 */
const times = (title: string, markup?: string | false) =>
  markup
    ? html`<section class="times"><h2>${title}</h2><p>${unsafeHTML(markup)}</p></section>`
    : nothing;

/** The page of a store: how to get there, to write and to call, and what it offers when. */
export class StoresListDetailPage extends PageView<Store> {
  protected barColor = 'C0';
  private staticMap = new ImageView({ size: 'cover' });
  private bar = createPageBar(this, {
    addClass: 'stores-detail-bar',
    center: this.model.get('nameForWeb'),
  });

  constructor(options: PageViewOptions<Store>) {
    super(options);
    this.addSubView('navigationBar', this.bar);
    this.addSubView('staticMapImage', this.staticMap.render());
    // These links come from the retailer's markup and not from a template, so no handler can be
    // attached to them directly. Clicks are caught by the class around them instead.
    this.addEvents({ 'click .free-banner a': 'onClickBanner' });
    // The list stands below the class. It is ready by now because a page is only constructed after
    // the module has run.
    for (const handler of handlers) this.debounce(handler);

    this.listenTo(this.model, 'change sync', this.render);
    // Whether the shopper is signed in is not part of the model, so its change events wouldn't
    // bring the favourite button in or take it away.
    this.listenTo(pubsub, 'user:fetch', this.render);
    this.listenTo(pubsub, 'logout', this.render);
    this.listenTo(this.state, 'detail:close', this.close);
  }

  url() {
    return this.model.get('url') ?? '';
  }

  addClass() {
    return 'stores-list-detail overflow-scroll';
  }

  getNavigationBar() {
    return this.bar;
  }

  onRender() {
    const { model: store } = this;
    const place = store.get('geoPoint');
    // Without coordinates there is nothing to load, and the template leaves out the whole map.
    if (place) this.staticMap.setSource(getStoreStaticMapUrl(place.latitude, place.longitude));
    const contacts = storeContacts({
      store,
      map: this.staticMap.el,
      canLocate: Boolean(context.cache.get('geo:enabled')),
      isSignedIn: context.auth.isLoggedIn(),
      onShowRoute: () => this.onNavigationClick(),
      onMarkFavourite: () => this.onFavouriteButtonClick(),
      onCall: () => this.onPhoneCallClick(),
      onWrite: () => this.onWhatsappClick(),
      onShowPlan: () => this.onIndoorMappingClick(),
      onShowPhotos: () => this.onClickImagesLink(),
    });
    const offer = storeOffer({
      store,
      carousels: this.showCarousels(),
      onOpenSocial: address => this.onSocialClick(address),
      onCollect: () => this.onBookingClickAndCollectLinkClick(),
      onOpenClub: () => this.onZelvaroClubLinkClick(),
    });
    // Both halves are made anew at each render, but lit only touches what differs in the document.
    this.renderTemplate([contacts, offer]);
  }

  /** The card on the map goes with the page. */
  onBeforePop() {
    super.onBeforePop();
    this.state?.trigger('markers:close');
  }

  onClickBanner(event: Event) {
    // Otherwise the browser would follow the link itself and leave the app's own document.
    event.preventDefault();
    // The current target is the link, even when the tap lands on a picture inside it. The
    // attribute gives the address as written, where the href property would resolve it against the
    // address of the app.
    const address = (event.currentTarget as HTMLElement).getAttribute('href');
    if (address) context.page.openUrl(markVisitBooking(address));
  }

  /** Built anew only when the retailer has changed them. */
  private showCarousels() {
    const records = this.model.get('nvtBannerCarouselComponents')?.nvtBannerCarouselComponents;
    // The guard compares the list by identity. A render with the same array keeps the carousels,
    // while a new array builds them again even if its content is equal.
    return guard([records], () => until(this.createCarousels(records), nothing));
  }

  /** The home page has the code for them. Without it the rest of the page stands. */
  private async createCarousels(records: object[] = []) {
    if (records.length === 0) return nothing;
    try {
      const { Banner, loadBannerNvtView } = await import('../../home');
      const BannerNvtView = await loadBannerNvtView();
      // The shopper may have left while the code was loading, and a closed page should get no new
      // views.
      if (this.destroyed) return nothing;
      return records.map(record => {
        // These two come after the spread, so they win over fields of the same name in the record.
        const fields = { ...record, column: 'A', compType: 'NVT_COMPONENT' };
        const model = new Banner(fields as object, { parse: true });
        const carousel = new BannerNvtView({ state: this.state, model, noTitle: true });
        // The cid differs for each view, so several carousels can be registered side by side.
        this.addSubView(carousel.cid, carousel);
        carousel.setInSight(true);
        return carousel.render().el;
      });
    } catch {
      return nothing;
    }
  }

  onNavigationClick() {
    openNativeMap(this.model.get('geoPoint'));
  }

  onPhoneCallClick() {
    callNumber(this.model.get('address')!.phone!);
  }

  onWhatsappClick() {
    const prefix = this.isAndroid ? '+39' : '';
    // From "0039 333 555 0100" this makes "+393335550100" on Android and "3335550100" elsewhere.
    // Only a leading 0039 is replaced, and a number without it goes out as it is.
    const number = readNumber(this.model.get('whatsappContact')!).replace(/^0039/, prefix);
    // The plus sign has to be escaped, because in a query it would be read as a blank.
    const query = new URLSearchParams({ phone: number });
    openWithInAppBrowser(`https://api.whatsapp.com/send?${query}`, '_system');
  }

  onIndoorMappingClick() {
    context.indoorMapping.show();
  }

  /** Marks the store at once. When that can't be saved, the account's own is marked again. */
  onFavouriteButtonClick() {
    const { model } = this;
    const { collections, user } = context;
    const isFavourite = !model.isFavourite();
    // This fires the change event, so the button turns before the server has been asked.
    model.set('favourite', isFavourite);
    // With no user there is no account to save to, and the mark stays in the model alone.
    if (!user) return;
    // Null stands for no favourite: taking the mark off store 1 saves null, and setting it saves
    // "1".
    const code = isFavourite ? model.get('code') : null;
    const saving = call(done => user.saveFavouriteStoreId(code, done));
    inBackground(saving, __('il negozio preferito non è cambiato'), () => {
      // The model holds the new mark already, so the way back is the value the account last had
      // saved. If "1" was saved and removing it fails, store 1 is marked again.
      collections.stores.setFavouriteStore(user.preference.getSaved().favouriteStoreId);
    });
  }

  onSocialClick(address: string) {
    context.page.openUrl(address);
  }

  onClickImagesLink() {
    // The same pictures serve as the large ones and as thumbnails.
    const images = this.model.images.getStoresImages();
    const gallery = new ImagesModalView({
      state: this.state,
      viewstack: context.viewstack,
      images,
      thumbnails: images,
      getUrl: image => image.get('url'),
    });
    context.viewstack.pushView(gallery);
  }

  onBookingClickAndCollectLinkClick() {
    context.page.openUrl(`${env.WEB_SITE_URL}/clicca-e-ritira`);
  }

  async onZelvaroClubLinkClick() {
    // When the code can't be had there is no module to call, and the tap ends here.
    (await loadCode(() => import('../../loyalty')))?.openCardPage(this.state!);
  }

  /** The shopper has closed the card on the map beside. */
  protected close() {
    // The event comes through the state, which other pages may share. A page that has another one
    // above it stays where it is, so that only the page on top closes.
    if (this.viewstack.getView() === this) super.close();
  }
}

/**
 * The literal types let the compiler check each entry as the name of a method, so one that is
 * renamed in the class has to be renamed here.
 */
const handlers = [
  'onNavigationClick',
  'onPhoneCallClick',
  'onWhatsappClick',
  'onIndoorMappingClick',
  'onFavouriteButtonClick',
  'onClickBanner',
  'onSocialClick',
  'onClickImagesLink',
  'onBookingClickAndCollectLinkClick',
  'onZelvaroClubLinkClick',
] as const;

/** The page that takes bookings of visits asks who sent the shopper. */
function markVisitBooking(address: string) {
  // A relative link is resolved against the web site, so "/online/booknow?store=1" becomes a full
  // address ending in "?store=1&tp=mobile-app". Setting the value replaces one that is already
  // there. Other addresses are returned just as they were written, relative ones included.
  const url = readUrl(address, env.WEB_SITE_URL);
  if (!url?.pathname.includes('/booknow')) return address;
  url.searchParams.set('tp', 'mobile-app');
  return url.href;
}
