/*
 * Shows the shops on a map, in a list or both, with a search field on top. Map and list are given
 * the same filtered collection from the context, and a search replaces its contents. On a narrow
 * screen the status, map or list, picks the pane; onRender turns it into a CSS class and the
 * toggle's label. Changes of status, viewport, activity and position permission all end in a
 * render, which only places the elements of the sub-views. Positions go through locate into the
 * cache.
 */
import { html } from 'lit-html';
import {
  __,
  context,
  device,
  PageView,
  type PageViewOptions,
  pubsub,
  SearchFilterView,
} from '#framework';
import type { GeoPoint } from '#platform';
import { AppSearchBarView, openPage, report } from '#shell';
import { GoogleMaps } from '../models/GoogleMaps';
import { fetchStoresWithCallback } from '../models/loadStores';
import type { Store } from '../models/Store';
import { hasTwoPanes } from './panes';
import { StoresListView } from './StoresListView';
import { StoresMapView } from './StoresMapView';
import { StoresPickAndPayPage } from './StoresPickAndPayPage';
import './StoresPage.css';

interface StoresPageOptions extends PageViewOptions {
  /** "map", unless given, or "list". */
  changeStatus?: string;
}

interface StoresScreen {
  searchBar: HTMLElement;
  /** Missing on a device that can't show one. */
  map?: HTMLElement;
  list: HTMLElement;
  canLocate: boolean;
  /** Whether another page has taken the place of the list. */
  isCovered: boolean;
  onSearch(): void;
  onLocate(): void;
  onOpenPickUp(): void;
}

/**
 * While another page covers the list, inert keeps clicks and focus from search, list and pick-up
 * button, but the map stays usable beside that page. An undefined map leaves its place blank.
 */
const storesScreen = (screen: StoresScreen) => html`
  <div class="search-area" ?inert=${screen.isCovered} @click=${screen.onSearch}>
    ${screen.searchBar}
  </div>
  <div class="map-area">
    ${screen.map}
    <button
      class="my-position"
      aria-label=${__('La mia posizione')}
      ?hidden=${!screen.canLocate}
      @click=${screen.onLocate}
    ><i class="icon-locate"></i></button>
  </div>
  <div class="list-area" ?inert=${screen.isCovered}>${screen.list}</div>
  <button class="pick-and-pay" ?inert=${screen.isCovered} @click=${screen.onOpenPickUp}>
    <span>
      <b>OLTRE 400 NEGOZI AL TUO SERVIZIO</b>
      <span>Acquista online e ritira in negozio</span>
    </span>
    <i class="icon-arrow-right"></i>
  </button>`;

/**
 * Names the mode that a tap leads to, not the current one: over the map it reads "Elenco".
 */
const modeToggle = (isMap: boolean) => html`
  <i class=${isMap ? 'nvt-icon-features' : 'nvt-icon-locator'}></i>
  <span>${isMap ? __('Elenco') : __('Mappa')}</span>`;

/** The first page of the store tab: all stores on a map or as a list, or both where there is room. */
export class StoresPage extends PageView {
  static readonly STATUS_MAP = 'map';
  static readonly STATUS_LIST = 'list';

  protected barColor = 'C0';

  /**
   * Only narrows the type. A real field would be initialised after super() and could wipe the
   * options stored there.
   */
  declare options: StoresPageOptions;

  private toggle = document.createElement('div');
  private bar: AppSearchBarView;
  private list: StoresListView;
  /**
   * Decided once, in the constructor: without Google Maps at that moment the page stays without a
   * map, so later uses need "?.".
   */
  private map?: StoresMapView;
  private searchBar: SearchFilterView;
  private searchTimer = 0;

  constructor(options: StoresPageOptions) {
    super(options);
    const { state } = this;
    // Has to come before the first use of context.collections, which may not exist until this
    // call.
    this.loadStores();
    this.search(''); // as its field is empty
    const { storesFiltered } = context.collections;
    this.toggle.className = 'mode-toggle';
    this.bar = new AppSearchBarView({
      state,
      popViewOnBackButton: false,
      addClass: 'stores-page-navigation-bar',
      left: this.toggle,
      center: __('Cerca negozio'),
    });
    this.list = new StoresListView({
      state,
      collection: storesFiltered,
      emptyText: __('Non abbiamo trovato nessun negozio che corrisponde alla tua ricerca'),
    });
    if (GoogleMaps.isReady()) {
      this.map = new StoresMapView({ state, collection: storesFiltered });
      this.addSubView('storesMapView', this.map);
    }
    this.searchBar = new SearchFilterView({
      placeholder: __('Cerca negozio, località o CAP'),
      cancelText: '',
    });
    this.addSubView('navigationBar', this.bar);
    this.addSubView('storesListView', this.list);
    this.addSubView('searchBar', this.searchBar);

    this.listenTo(this.bar, 'leftClick', this.onChangeViewMode);
    this.listenTo(this.list, 'storeSelected', this.onStoreSelected);
    this.listenTo(this.searchBar, 'active', this.onActivateSearchBar);
    // Backbone splits this name at the space, so two events lead to searchSoon, whose timer merges
    // a pair fired together into one search.
    this.listenTo(this.searchBar, 'filter digit', this.searchSoon);
    this.listenTo(context.cache, 'change:geo:enabled', this.render);
    this.listenTo(pubsub, 'resume', this.onResume);
    this.listenTo(device, 'changeViewport', this.render); // a turned phone has room for the map
    this.debounce('onClickPickAndPay');
    this.debounce('onGetMyLocation');
  }

  url() {
    return 'stores';
  }

  addClass() {
    return 'stores';
  }

  getNavigationBar() {
    return this.bar;
  }

  onPush() {
    this.changeStatus(this.options.changeStatus ?? StoresPage.STATUS_MAP);
    this.map?.render();
    this.list.render();
    this.searchBar.render();
    setTimeout(() => this.locate(), 100); // the shopper may have moved since the start
  }

  onRender() {
    const screen = storesScreen({
      searchBar: this.searchBar.el,
      map: this.map?.el,
      list: this.list.el,
      canLocate: Boolean(context.cache.get('geo:enabled')),
      isCovered: !this.isActive,
      onSearch: () => report('select_content', { content_type: 'negozi', item_id: 'find_store' }),
      onLocate: () => this.onGetMyLocation(),
      onOpenPickUp: () => this.onClickPickAndPay(),
    });
    const isMap = this.status === StoresPage.STATUS_MAP;
    this.renderTemplate(screen);
    this.renderTemplate(modeToggle(isMap), this.toggle);
    this.el.classList.toggle('list-mode', !isMap);
    // Runs on each render that shows the map, so initializeMap must bear repeated calls. In list
    // mode a 599 px wide viewport skips it, while 600 px counts as two panes and sets up the map
    // as well.
    if (isMap || hasTwoPanes()) this.map?.initializeMap();
  }

  onActivate(isPush: boolean) {
    super.onActivate(isPush);
    this.render();
  }

  onDeactivate(options?: { closeKeyboard?: boolean }) {
    super.onDeactivate(options);
    this.render();
  }

  /** The tab came to the front with this page on top. */
  onNavigate() {
    this.locate(); // the shopper may have moved, or have allowed it meanwhile
    report('screenView', { screenType: 'store', screenName: 'store' });
    report('select_content', { content_type: 'footer', item_id: 'cerca_negozio' });
  }

  /** The shopper may have allowed the position in the settings. */
  onResume() {
    // Every living StoresPage hears "resume", but only one in the front tab asks for the position.
    const isInFront = context.tabs.getActiveState() === this.state;
    if (isInFront) this.locate();
  }

  /**
   * With two panes the list is no screen of its own, so entering it goes unreported: at 800 px
   * "map" reports storepage/map and "list" reports nothing.
   */
  onEnterStatus(_previous: unknown, status: unknown) {
    const isMap = status === StoresPage.STATUS_MAP;
    if (isMap) this.searchBar.blur();
    if (isMap || !hasTwoPanes()) {
      const screenName = isMap ? 'storepage/map' : 'storepage/list';
      report('screenView', { screenType: 'storepage', screenName });
    }
    this.render();
  }

  onDestroy() {
    super.onDestroy();
    // A search still waiting would otherwise reset the shared collection after the page is gone.
    clearTimeout(this.searchTimer);
  }

  /** Makes the lists, too, if the start hasn't. */
  private loadStores() {
    // The callback looks up this.list when it runs, so the constructor can start loading before
    // the list is made. A failure offers a retry that comes back here, and a success removes the
    // message.
    fetchStoresWithCallback(context, error => {
      if (error) this.list.showFailure(() => this.loadStores());
      else this.list.hideFailure();
    });
  }

  private onChangeViewMode() {
    const { STATUS_LIST, STATUS_MAP } = StoresPage;
    this.changeStatus(this.status === STATUS_MAP ? STATUS_LIST : STATUS_MAP);
  }

  /** What a search finds is read as a list. */
  private onActivateSearchBar() {
    if (!hasTwoPanes()) this.changeStatus(StoresPage.STATUS_LIST);
  }

  private searchSoon(text: string) {
    // Each keystroke restarts the 100 ms, so a quickly typed word costs one search, for its last
    // text.
    clearTimeout(this.searchTimer);
    this.searchTimer = window.setTimeout(() => this.search(text), 100);
  }

  private search(text: string) {
    const { stores, storesFiltered } = context.collections;
    // Set before the reset, so whoever hears the reset finds the text that belongs to the new
    // results.
    storesFiltered.searched = text;
    storesFiltered.reset(stores.search(text));
  }

  private onStoreSelected(store: Store) {
    this.map?.openMarker(store);
  }

  /**
   * Only a tap on the button announces the position; the automatic calls of locate just refresh
   * the cache.
   */
  onGetMyLocation() {
    this.locate(position => pubsub.trigger('geo:change', position));
  }

  private locate(callback: (position?: GeoPoint) => void = () => {}) {
    const { cache, geolocation } = context;
    geolocation.getCurrentPosition((error, position) => {
      // Without a position the last cached one stays, and the callback isn't called.
      if (error) return;
      cache.set('geo:myCurrentPosition', position);
      callback(position);
    });
  }

  onClickPickAndPay() {
    openPage(place => new StoresPickAndPayPage(place), { state: this.state });
  }
}
