/*
 * Shows one of two panels in a single scroller, the banners or the flyer, under a bar that
 * announces which was chosen. The banner list comes first: its `sync` redraws the banners and, if
 * the flyer is open, starts the search for its products with the code found in the list. A failure
 * of either becomes a subview with a retry button, and `onRender` puts it in place of the panel.
 * Rendering reads all this from the fields and subviews, so a method changes those first and then
 * renders.
 */
import { html, nothing } from 'lit-html';
import { __, ask, context, type PageViewOptions, pubsub, RetryView } from '#framework';
import { coverApp, PageViewWithAriaHiddenHandler, report } from '#shell';
import { fetchOrders } from '../../account/models/loadUser';
import { SearchProducts } from '../../catalogue/models/SearchProducts';
import type { HomeBanners } from '../models/HomeBanners';
import { fetchHomeBanners, getHomeBanners } from '../models/loadHomeBanners';
import { BannerColumn } from './BannerColumn';
import { BannerSavedSearchesView } from './BannerSavedSearchesView';
import { HomeBarView } from './HomeBarView';
import { OffersView } from './OffersView';
import type { Panel } from './WelcomeView';
import './HomePage.css';

interface HomeScreen {
  panel: Panel;
  banners: HTMLElement;
  flyer: unknown;
  /** In place of the panel. */
  failure?: HTMLElement;
  savedSearches: HTMLElement;
}

const homeScreen = ({ panel, banners, flyer, failure, savedSearches }: HomeScreen) => html`
  <div class="scroller overflow-scroll">
    <div class="gradient-container"></div>
    ${failure}
    <div class="banners-container" ?hidden=${panel !== 'myzelvaro' || failure}>
      ${banners}
      <div class="empty-space-container"></div>
    </div>
    <div class="offers-container" ?hidden=${panel !== 'offers' || failure}>${flyer}</div>
  </div>
  ${savedSearches}`;

const noFlyer = () => html`
  <p class="no-flyer" role="status">
    ${__('Al momento non c’è un volantino. Torna presto a trovarci: ne arriva sempre uno nuovo.')}
  </p>`;

/** The shop's window: the retailer's banners, or the products of the flyer. */
export class HomePage extends PageViewWithAriaHiddenHandler {
  declare collection: HomeBanners;

  protected barColor = 'transparent';
  offers = new SearchProducts();
  /**
   * Set after a successful search and not reset here. It keeps the flyer from being loaded again
   * and lets `getFlyer` show it.
   */
  offersLoaded = false;
  private panel: Panel = 'myzelvaro';
  /** How far each panel is scrolled: they lie in one scroller. */
  private scrollTops = { myzelvaro: 0, offers: 0 };
  private homeBar: HomeBarView;
  private banners: BannerColumn;
  private savedSearches: BannerSavedSearchesView;

  constructor(options: PageViewOptions) {
    // The options come last, so a caller can pass a collection of its own.
    super({ collection: getHomeBanners(), ...options });
    const { state, collection } = this;
    this.homeBar = new HomeBarView({ state });
    this.banners = new BannerColumn({ state, collection });
    this.savedSearches = new BannerSavedSearchesView({ state });
    this.addSubView('homeBar', this.homeBar);
    this.addSubView('banners', this.banners);
    this.addSubView('offers', new OffersView({ state, collection: this.offers }));
    this.addSubView('bannerSavedSearches', this.savedSearches);

    this.listenTo(collection, 'sync', this.onListSync);
    this.listenTo(collection, 'error', this.onListError);
    this.listenTo(this.banners, 'ready', () => this.el.classList.add('ready'));
    this.listenTo(this.homeBar, 'quick-search:change:status', this.onQuickSearchChangeStatus);
    this.listenTo(pubsub, 'welcome-view:change', this.onPanelChange);
    // Staff are known by the user in the context, so each login or logout decides anew about the
    // grid.
    this.listenTo(pubsub, 'login logout', this.toggleDevMode);
    this.listenTo(pubsub, 'resume', () => this.banners.forceVideosPlay());
  }

  url() {
    return 'home';
  }

  addClass() {
    return 'home-page';
  }

  get listName() {
    return 'home';
  }

  getAnimationPushDuration() {
    return 0;
  }

  onChangeViewport() {
    this.refresh();
  }

  onActivate(isPush: boolean) {
    super.onActivate(isPush);
    this.banners.setShown(true);
  }

  onDeactivate(options?: { closeKeyboard?: boolean }) {
    super.onDeactivate(options);
    this.banners.setShown(false);
  }

  /** The tab came to the front with this page on top. */
  onNavigate() {
    this.refresh();
    fetchOrders();
    report('screenView', { screenType: 'home', screenName: 'home' });
    report('select_content', { content_type: 'footer', item_id: 'home' });
  }

  onRender(rendered: boolean) {
    const { panel, banners, savedSearches } = this;
    // A failed list takes the place of both panels, as the flyer's code comes from it too. A
    // failed flyer shows on its own panel, and the banners stay usable.
    const failure =
      this.getSubView('listFailure') ??
      (panel === 'offers' ? this.getSubView('flyerFailure') : undefined);
    const screen = homeScreen({
      panel,
      banners: banners.el,
      flyer: this.getFlyer(),
      failure: failure?.el,
      savedSearches: savedSearches.el,
    });
    this.renderTemplate(screen);
    // What follows starts the page and must run once. The later renders just redraw the template.
    if (rendered) return;
    savedSearches.render();
    fetchHomeBanners(); // unless the start has done so
    this.renderBanners();
    this.toggleDevMode();
  }

  renderBanners() {
    this.banners.renderBanners();
  }

  refresh() {
    this.banners.refresh();
  }

  onPanelChange(panel: Panel) {
    const scroller = this.el.querySelector('.scroller')!;
    // The old panel's place has to be read before `panel` changes and the new content is drawn,
    // since both use the same scroller.
    this.scrollTops[this.panel] = scroller.scrollTop;
    this.panel = panel;
    if (panel === 'offers') {
      this.savedSearches.hide();
      this.loadOffers();
    } else {
      this.savedSearches.show();
      this.refresh();
    }
    // Drawn at once and not with the next `render`: the browser limits `scrollTop` to the height
    // of the content, so the new panel must be showing before its place is restored. Banners left
    // at 3000 come back at 3000, while a flyer opened for the first time starts at 0.
    this.renderNow();
    scroller.scrollTop = this.scrollTops[panel];
  }

  /** Loads the flyer once, as soon as the list has told which it is. */
  async loadOffers() {
    const code = this.collection.getFlyerCanvasCode();
    // The panel's opening, a synced list and the retry button all lead here, in any order. Without
    // a code the next `sync` tries again, and a search on its way is not doubled.
    if (!code || this.offersLoaded || this.offers.fetching) return;
    this.removeSubView('flyerFailure');
    const data = { fixedFilters: { 'canvas.code': [code] } };
    try {
      await coverApp(ask(options => this.offers.fetch({ ...options, data })));
      // Has to be set before the page renders, because `getFlyer` hands out the product view only
      // then. After a failure it stays false, so opening the panel again also makes a new attempt.
      this.offersLoaded = true;
      this.getSubView<OffersView>('offers')!.render();
    } catch {
      const text = __('Non siamo riusciti a caricare il volantino.');
      this.offerRetry('flyerFailure', text, () => this.loadOffers());
    }
    this.render();
  }

  /** While the search is open, its lists lie over the page. */
  onQuickSearchChangeStatus(status: string) {
    const isDefault = status.startsWith('default');
    // Other statuses that merely begin with "default" change nothing: the page keeps the classes
    // it has. Plain "default" removes them, and the rest set them.
    if (isDefault && status !== 'default') return;
    this.el.classList.toggle('disable-scroll', !isDefault);
    this.getNavigationView()?.el.classList.toggle('nav-white-background', !isDefault);
  }

  /** Staff can check the grid on a tablet. */
  async toggleDevMode() {
    const isOffered = () => this.isTablet && context.user?.isZelvaroUser() && !this.destroyed;
    // Removed first in any case, which is how the grid goes away after a logout.
    this.removeSubView('devGrid');
    if (!isOffered()) return;
    const { DevGridView } = await import('./DevGridView');
    // Asked again after the import: the shopper may have signed out, the page may be gone, or
    // another call may have added the grid while this one waited.
    if (!isOffered() || this.getSubView('devGrid')) return;
    const grid = new DevGridView();
    this.addSubView('devGrid', grid);
    this.banners.el.append(grid.render().el);
  }

  private getFlyer() {
    if (this.offersLoaded) return this.getSubView('offers')!.el;
    // While the list is loading, or a known flyer is not there yet, the panel stays empty. To say
    // that there is no flyer would be wrong until the list has come without one.
    const isComing = this.collection.fetching || this.collection.getFlyerCanvasCode();
    return isComing ? nothing : noFlyer();
  }

  private onListSync() {
    this.removeSubView('listFailure');
    // Before the first render there is nothing to redraw, and `onRender` will draw the banners
    // itself.
    if (!this.rendered) return;
    this.render();
    this.renderBanners();
    if (this.panel === 'offers') this.loadOffers();
  }

  /** With an older list on show the shopper misses nothing. */
  private onListError() {
    // A request still on its way may yet succeed, so the failure is not shown while one is
    // running.
    if (this.collection.length > 0 || this.collection.fetching) return;
    const text = __('Non siamo riusciti a caricare la pagina.');
    this.offerRetry('listFailure', text, () => fetchHomeBanners());
    this.render();
  }

  private offerRetry(name: string, text: string, load: () => void) {
    // The message goes first and the load starts before the render, so the page is drawn without
    // the old failure and `getFlyer` can see that a list is being fetched.
    const retry = () => {
      this.removeSubView(name);
      load();
      this.render();
    };
    // Replaced by name, so repeated failures leave one message and not a row of them.
    this.replaceSubView(name, new RetryView({ text, retry }).render());
  }
}
