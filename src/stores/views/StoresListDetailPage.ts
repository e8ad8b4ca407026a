/*
 * Shows one store on a page made of lit-html templates, which read the page and its model.
 * Optional parts come out as nothing when the store has no data for them. A change or sync of the
 * model, a fetched user or a logout renders the whole template again into the same element, while
 * guard keeps the banners and carousels from being built again. Taps go the other way: handlers
 * open the phone's services or other pages, or change the model, whose event brings the next
 * render.
 */
import { html, nothing, render } from 'lit-html';
import { guard } from 'lit-html/directives/guard.js';
import { unsafeHTML } from 'lit-html/directives/unsafe-html.js';
import { until } from 'lit-html/directives/until.js';
import {
  __,
  context,
  env,
  ImagesModalView,
  ImageView,
  PageView,
  type PageViewOptions,
  pubsub,
} from '../../framework';
import { openWithInAppBrowser } from '../../platform';
import {
  callNumber,
  createPageBar,
  getStoreStaticMapUrl,
  loadCode,
  openNativeMap,
  readBanner,
  readNumber,
  readUrl,
} from '../../shell';
import { readLines, readTimes } from '../models/openingTimes';
import type { Store } from '../models/Store';
import './StoresListDetailPage.css';

const storeScreen = (page: StoresListDetailPage) => {
  const { topHtmlBanner, centerHtmlBanner, bottomHtmlBanner } = page.model.attributes;
  return html`
    ${map(page)} ${header(page)} ${contacts(page)} ${banner(topHtmlBanner)}
    ${banner(centerHtmlBanner)} ${social(page)} ${services(page)}
    ${openingTimes(page.model)} ${carousels(page)} ${banner(bottomHtmlBanner)}`;
};

/** Built anew only when the retailer has changed them. */
const carousels = (page: StoresListDetailPage) => {
  // The guard compares this list by identity. Without it, each render would call createCarousels
  // again and add another set of subviews to the page. Until the promise settles, nothing stands
  // in their place.
  const records = page.model.get('nvtBannerCarouselComponents')?.nvtBannerCarouselComponents;
  return guard([records], () => until(page.createCarousels(records), nothing));
};

const map = ({ model, staticMap, onNavigationClick }: StoresListDetailPage) => {
  // Without coordinates there is neither a picture nor a route to offer. The route button also
  // stays hidden until the cache holds a truthy 'geo:enabled'.
  if (!model.has('geoPoint')) return nothing;
  return html`
    <div class="static-map">
      ${staticMap.el}
      <button ?hidden=${!context.cache.get('geo:enabled')} @click=${onNavigationClick}>
        <i class="icon-route"></i> ${__('Calcola Percorso')}
      </button>
    </div>`;
};

const header = ({ model, onFavouriteButtonClick }: StoresListDetailPage) => {
  const distance = model.describeDistance();
  // Decides the class, the icon and the text of the button together, so a change of the mark on
  // the model shows in all three at the next render.
  const isFavourite = model.isFavourite();
  return html`
    <header>
      <h1>${model.get('nameForWeb')}</h1>
      ${distance && html`<p class="distance"><i class="nvt-icon-locator"></i> ${distance}</p>`}
      <p class="address">${model.get('address')?.formattedAddress}</p>
      <button
        class="favourite-button ${isFavourite ? 'favourite' : ''}"
        ?hidden=${!context.auth.isLoggedIn()}
        @click=${onFavouriteButtonClick}
      >
        <i class=${isFavourite ? 'nvt-icon-heart-active' : 'nvt-icon-heart'}></i>
        ${isFavourite ? __('Rimuovi preferito') : __('Imposta preferito')}
      </button>
    </header>`;
};

/**
 * The third argument of each action only decides whether the button stands: a phone number, a
 * contact, a flag or a count above 0. The handlers read the model again when tapped, and rely on
 * the value that let the button appear.
 */
const contacts = (page: StoresListDetailPage) => html`
  <div class="contacts">
    ${action('icon-phone', __('Chiama'), page.model.get('address')?.phone, page.onPhoneCallClick)}
    ${action('icon-chat', 'WhatsApp', page.model.get('whatsappContact'), page.onWhatsappClick)}
    ${action(
      'nvt-icon-locator',
      __('Mappa del negozio'),
      page.model.enableIndoorMapping(),
      page.onIndoorMappingClick,
    )}
    ${action(
      'icon-photos',
      __('Foto del negozio'),
      page.model.images.getStoresImages().length > 0,
      page.onClickImagesLink,
    )}
  </div>`;

/** A button that stands only where it has something to do. */
const action = (icon: string, text: string, isShown: unknown, onTap: () => void) =>
  isShown ? html`<button @click=${onTap}><i class=${icon}></i> ${text}</button>` : nothing;

/** Read anew only when the retailer has changed it. */
const banner = (markup?: string | null) =>
  markup
    ? html`<div class="free-banner">${guard([markup], () => until(readBanner(markup, 'a img'), nothing))}</div>`
    : nothing;

const social = ({ model, onSocialClick }: StoresListDetailPage) => {
  // Pairs of name and address. The filter drops those without an address, which is why the tap
  // handler may take the address as given. A store with only an Instagram contact gets one button,
  // and one with none loses the whole section, heading included.
  const pages = [
    ['Facebook', model.get('facebookContact')],
    ['Twitter', model.get('twitterContact')],
    ['Instagram', model.get('instagramContact')],
  ].filter(([, address]) => address);
  if (pages.length === 0) return nothing;
  return html`
    <section class="social">
      <h2>I <i class="nvt-icon-heart-active" role="img" aria-label="love"></i> Social</h2>
      <div class="buttons">
        ${pages.map(([name, address]) => html`<button @click=${() => onSocialClick(address!)}>${name}</button>`)}
      </div>
    </section>`;
};

const services = (page: StoresListDetailPage) => {
  const { model } = page;
  // Either of the two services is enough to enable the button for collecting.
  const canCollect = model.isEnableBookingClickAndCollect() || model.isEnableStorePayment();
  const hasClub = model.isEnableZelvaroClub();
  if (!canCollect && !hasClub && !model.isEnableBooking() && !model.isEnableClickAndDrive()) {
    return nothing;
  }
  return html`
    <section class="services">
      <h2>${__('Servizi del Negozio')}</h2>
      <div class="buttons">
      <button ?disabled=${!canCollect} @click=${page.onBookingClickAndCollectLinkClick}>
        <i class="nvt-icon-tool-cart"></i> Clicca e Ritira
      </button>
      <button ?disabled=${!hasClub} @click=${page.onZelvaroClubLinkClick}>
        <i class="icon-zelvaro"></i> Zelvaro Club
      </button>
      </div>
    </section>`;
};

/**
 * Each block needs both its flag and some text. A flag that is off passes a falsy value on to
 * times, which then leaves out the heading too.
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
 * The text is parsed as HTML, not shown literally, so tags from readLines and readTimes take
 * effect.
 */
const times = (title: string, markup?: string | false) =>
  markup
    ? html`<section class="times"><h2>${title}</h2><p>${unsafeHTML(markup)}</p></section>`
    : nothing;

/** The page of a store: how to get there, to write and to call, and what it offers when. */
export class StoresListDetailPage extends PageView<Store> {
  protected barColor = 'C0';
  /**
   * One view for the life of the page. The template places the same element at each render, and
   * only its source is set anew.
   */
  readonly staticMap = new ImageView({ size: 'cover' });
  private bar = createPageBar(this, {
    addClass: 'stores-detail-bar',
    center: this.model.get('nameForWeb'),
  });

  constructor(options: PageViewOptions<Store>) {
    super(options);
    this.addSubView('navigationBar', this.bar);
    this.addSubView('staticMapImage', this.staticMap.render());
    this.addEvents({ 'click .free-banner a': 'onClickBanner' });
    // Has to come before the first render, because the templates take the handlers from the
    // instance as they find them then.
    for (const handler of handlers) this.debounce(handler);

    this.listenTo(this.model, 'change sync', this.render);
    // The favourite button depends on who is signed in, which no event of the store's model tells.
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
    const place = this.model.get('geoPoint');
    // A store without coordinates keeps the picture without a source. The template leaves the map
    // out in that case.
    if (place) this.staticMap.setSource(getStoreStaticMapUrl(place.latitude, place.longitude));
    render(storeScreen(this), this.el);
  }

  /** The card on the map goes with the page. */
  onBeforePop() {
    super.onBeforePop();
    this.state?.trigger('markers:close');
  }

  /** The home page has the code for them. Without it the rest of the page stands. */
  async createCarousels(records: object[] = []) {
    // Returns before the import, so a store without carousels never loads the code of the home
    // page for them.
    if (records.length === 0) return nothing;
    try {
      const { Banner, loadBannerNvtView } = await import('../../home');
      const BannerNvtView = await loadBannerNvtView();
      // The page may have been closed while the code was loading. Subviews added after that would
      // belong to a page that is already gone.
      if (this.destroyed) return nothing;
      return records.map(record => {
        // These two come after the spread, so they win over fields of the same name in the record.
        const fields = { ...record, column: 'A', compType: 'NVT_COMPONENT' };
        const model = new Banner(fields as object, { parse: true });
        const carousel = new BannerNvtView({ state: this.state, model, noTitle: true });
        // The view's own cid serves as the name, which keeps several carousels on one page apart.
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
    // Only a leading 0039 is replaced: on Android "0039333" becomes "+39333". URLSearchParams then
    // writes the plus as %2B, as a bare one in a query would be read as a space.
    const number = readNumber(this.model.get('whatsappContact')!).replace(/^0039/, prefix);
    const query = new URLSearchParams({ phone: number });
    openWithInAppBrowser(`https://api.whatsapp.com/send?${query}`, '_system');
  }

  onIndoorMappingClick() {
    context.indoorMapping.show();
  }

  /** Marks the store at once. When that can't be saved, the one from before is it again. */
  onFavouriteButtonClick() {
    const { model } = this;
    // Has to be read before the mark changes, for it may be this very store.
    const previous = context.collections.stores.getFavouriteStore();
    const isFavourite = !model.isFavourite();
    model.set('favourite', isFavourite);
    context.user?.saveFavouriteStoreId(isFavourite ? model.get('code') : null, error => {
      if (!error) return;
      // The order matters when the shopper was removing the mark: previous is then this same
      // model, so it is set to false first and ends as true again. After a failed choice of
      // another store, this one loses the mark and the earlier one, if there was one, regains it.
      model.set('favourite', false);
      previous?.set('favourite', true);
      pubsub.trigger('error', error);
    });
  }

  onClickBanner(event: Event) {
    // Keeps the web view from following the link itself, as openUrl takes over.
    event.preventDefault();
    // The link, even when the tap hit the image inside it.
    const address = (event.currentTarget as HTMLElement).getAttribute('href');
    if (address) context.page.openUrl(markVisitBooking(address));
  }

  onSocialClick(address: string) {
    context.page.openUrl(address);
  }

  onClickImagesLink() {
    const images = this.model.images.getStoresImages();
    const gallery = new ImagesModalView({
      state: this.state,
      viewstack: context.viewstack,
      images,
      thumbnails: images,
      getUrl: image => image.get('url'),
    });
    // Goes on the stack of the app, not on the one that holds this page.
    context.viewstack.pushView(gallery);
  }

  onBookingClickAndCollectLinkClick() {
    context.page.openUrl(`${env.WEB_SITE_URL}/clicca-e-ritira`);
  }

  async onZelvaroClubLinkClick() {
    // When the code can't be loaded, loadCode gives undefined and the tap ends there.
    (await loadCode(() => import('../../loyalty')))?.openCardPage(this.state!);
  }

  /** The shopper has closed the card on the map beside. */
  protected close() {
    // A 'detail:close' is ignored while another view lies on top, since closing would then not
    // concern the view in front.
    if (this.viewstack.getView() === this) super.close();
  }
}

/**
 * Names of methods, each passed to debounce by the constructor. The list may stand below the class
 * because it is read only when a page is made, after the module has run. A new tap handler has to
 * be added here to be debounced as well.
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
];

/** The page that takes bookings of visits asks who sent the shopper. */
function markVisitBooking(address: string) {
  const url = readUrl(address, env.WEB_SITE_URL);
  // An address that can't be read, or that leads elsewhere, goes back unchanged.
  if (!url?.pathname.includes('/booknow')) return address;
  // Replaces a tp that is already there instead of adding a second: "?store=12" becomes
  // "?store=12&tp=mobile-app", and "?tp=web" becomes "?tp=mobile-app".
  url.searchParams.set('tp', 'mobile-app');
  return url.href;
}
