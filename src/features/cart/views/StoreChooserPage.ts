/*
 * Lets the shopper pick a store from two tabs: those near the device, and those of a province
 * found by name. Three child views are made once and their elements are placed in the template, so
 * a render of the page moves no data into them. Resuming starts the search by position if its tab
 * is open, and its outcome becomes the status that decides between the list and an explanation.
 * Typed text refills the filtered districts after a short wait. A store chosen in either list
 * leaves through the same event.
 */
import { html, nothing, type TemplateResult } from 'lit-html';
import {
  __,
  type Collection,
  call,
  context,
  env,
  isCalledOff,
  type Model,
  PageView,
  type PageViewOptions,
  SearchFilterView,
} from '#framework';
import { platform } from '#platform';
import { coverApp } from '#shell';
import type { DeliveryStores, NearbyCallback } from '../../stores/models/DeliveryStores';
import type { District } from '../../stores/models/Districts';
import { PERMISSION_DENIED } from '../../stores/models/Geolocation';
import { loadDistricts } from '../../stores/models/loadDistricts';
import type { Store } from '../../stores/models/Store';
import { DeliveryStoresListView } from './DeliveryStoresListView';
import { DistrictsListView } from './DistrictsListView';
import '../../../shell/views/emptyScreen.css';
import './StoreChooserPage.css';

export interface StoreChooserPageOptions<TModel extends Model = Model>
  extends PageViewOptions<TModel> {
  /** Where it can be collected: in the province that the shopper chooses, and near the device. */
  deliveryStores: DeliveryStores<unknown>;
  deliveryStoresCloseToYou: DeliveryStores<unknown>;
}

type SearchFailure = Parameters<NearbyCallback>[0];
type Tab = 'nearby' | 'districts';

/**
 * Kept untranslated here and translated at each render. The order of the keys is that of the tabs.
 */
const tabs: Record<Tab, string> = { nearby: 'Vicino a te', districts: 'Per provincia' };

interface StoreChooser {
  tab: Tab;
  nearbyStores: HTMLElement;
  /** Why nobody knows which are near, in their place. */
  explanation?: TemplateResult;
  searchField: HTMLElement;
  districts: HTMLElement;
  onOpenTab(tab: Tab): void;
}

/**
 * Both panels stay in the document and the inactive one is only hidden, so the lists and the
 * search field keep their elements when the tab changes. An explanation hides the nearby list in
 * the same way.
 */
const storeChooser = (chooser: StoreChooser) => {
  const { tab, explanation, onOpenTab } = chooser;
  return html`
    <div class="tabs" role="tablist">
      ${Object.entries(tabs).map(
        ([name, label]) => html`
          <button
            role="tab"
            aria-selected=${name === tab}
            @click=${() => onOpenTab(name as Tab)}
          >${__(label)}</button>`,
      )}
    </div>
    <div class="nearby" role="tabpanel" aria-label=${__(tabs.nearby)} ?hidden=${tab !== 'nearby'}>
      ${explanation}
      <div class="list" ?hidden=${explanation !== undefined}>${chooser.nearbyStores}</div>
    </div>
    <div class="districts" role="tabpanel" aria-label=${__(tabs.districts)} ?hidden=${tab !== 'districts'}>
      ${chooser.searchField}
      <div class="list">${chooser.districts}</div>
    </div>`;
};

/**
 * A refusal can be undone in the settings, so it gets that advice, and a button where the platform
 * offers settings. Any other failure gets a plain message.
 */
const unknownPosition = (isRefused: boolean, onOpenSettings: () => void) => html`
  <div class="empty-screen" role="status">
    <i class="nvt-icon-locator"></i>
    ${
      isRefused
        ? html`
          <p>
            ${__('Abilita la geolocalizzazione dal pannello impostazioni per trovare gli store vicini a te')}
          </p>
          ${platform.systemSettings ? settingsButton(onOpenSettings) : nothing}`
        : html`<p>${__('Attualmente non è possibile stabilire la tua posizione')}</p>`
    }
  </div>`;

const settingsButton = (onTap: () => void) => html`
  <button class="main-action" @click=${onTap}>${__('Impostazioni')}</button>`;

/**
 * The stores where something can be collected: those near the shopper, or those of a province.
 * Triggers "storeSelected" (store).
 */
export class StoreChooserPage<TModel extends Model = Model> extends PageView<TModel> {
  static readonly STATUS_DISABLED = 'disabled';
  static readonly STATUS_ENABLED = 'enabled';

  declare options: StoreChooserPageOptions<TModel>;

  private tab: Tab = 'nearby';
  /**
   * Meaningful only while the status is disabled, when it selects the text of the explanation.
   */
  private isPositionRefused = false;
  /** Whether the stores near the device are still to be looked for. */
  private isSearchDue = false;
  private searchBar = new SearchFilterView({ placeholder: __('Cerca provincia'), cancelText: '' });
  private closeToYouList: DeliveryStoresListView;
  private districtsList: DistrictsListView;
  /**
   * The pending search by text, cancelled by the next input and when the page is destroyed.
   */
  private searchTimer = 0;

  constructor(options: StoreChooserPageOptions<TModel>) {
    super(options);
    const { state } = this;
    const { deliveryStores, deliveryStoresCloseToYou } = options;
    loadDistricts(context, () => this.search('')); // the start may not have come to it yet
    this.closeToYouList = new DeliveryStoresListView({
      state,
      collection: deliveryStoresCloseToYou,
      emptyText: __('Nessun negozio vicino a te'),
      delayedRender: env.LISTVIEW_DELAY,
    });
    this.districtsList = new DistrictsListView({
      state,
      collection: context.collections.districtsFiltered as Collection<District>,
      storesCollection: deliveryStores,
      emptyText: __('Non abbiamo trovato nessuna provincia che corrisponde alla tua ricerca'),
    });
    this.addSubView('searchBar', this.searchBar);
    this.addSubView('closeToYouList', this.closeToYouList);
    this.addSubView('districtsList', this.districtsList);

    this.listenTo(this.searchBar, 'digit filter', this.onStartSearch);
    for (const list of [this.closeToYouList, this.districtsList]) {
      this.listenTo(list, 'storeSelected', store => this.onSelectedStore(store));
    }
    this.debounce('onSettingsButtonClicked');
  }

  protected kitClass() {
    return `${super.kitClass()} store-chooser-page`;
  }

  onRender(rendered: boolean) {
    const { tab, closeToYouList, searchBar, districtsList } = this;
    const chooser = storeChooser({
      tab,
      nearbyStores: closeToYouList.el,
      explanation:
        this.status === StoreChooserPage.STATUS_DISABLED
          ? unknownPosition(this.isPositionRefused, () => this.onSettingsButtonClicked())
          : undefined,
      searchField: searchBar.el,
      districts: districtsList.el,
      onOpenTab: tab => this.showTab(tab),
    });
    this.renderTemplate(chooser);
    // The child views are drawn only the first time, after their elements have been placed. Later
    // renders, such as a change of tab, leave them alone.
    if (rendered) return;
    for (const view of [searchBar, closeToYouList, districtsList]) view.render();
  }

  onDestroy() {
    super.onDestroy();
    clearTimeout(this.searchTimer);
  }

  /** Shows the stores near the device, or why there are none. */
  changeStatus(status: unknown, failure?: SearchFailure) {
    this.status = status;
    // A success passes no failure, which clears an earlier refusal.
    this.isPositionRefused = (failure as { code?: number })?.code === PERMISSION_DENIED;
    // A status may arrive before the first render, which will then read it by itself.
    if (this.rendered) this.render();
  }

  /** Looks for the stores near the device as soon as their tab is open. */
  async onResume() {
    // With the districts open, the search is only noted as due and showTab makes up for it. With
    // the nearby tab open the flag is cleared before the wait, so switching tabs meanwhile doesn't
    // start a second search.
    this.isSearchDue = this.tab !== 'nearby';
    if (this.isSearchDue) return;
    const { STATUS_DISABLED, STATUS_ENABLED } = StoreChooserPage;
    const { deliveryStoresCloseToYou } = this.options;
    try {
      await coverApp(call(done => deliveryStoresCloseToYou.fetchByCurrentPosition(done)));
      // Set again because a resume during the wait, with the other tab open, may have marked the
      // search as due.
      this.isSearchDue = false;
      this.changeStatus(STATUS_ENABLED);
    } catch (failure) {
      // A search that was called off is no answer: it stays due and the status is left as it was.
      // Any other failure counts as an answer and is explained.
      this.isSearchDue = isCalledOff(failure);
      if (!this.isSearchDue) this.changeStatus(STATUS_DISABLED, failure as SearchFailure);
    }
  }

  showTab(tab: Tab) {
    this.closeKeyboard();
    // Must precede the call of onResume, which reads the open tab. Opening the districts while a
    // search is due just leaves it due.
    this.tab = tab;
    this.render();
    if (this.isSearchDue) this.onResume();
  }

  onSettingsButtonClicked() {
    if (this.isAndroid) platform.systemSettings?.openLocation();
    else platform.systemSettings?.openApp();
  }

  onSelectedStore(store: Store) {
    this.trigger('storeSelected', store);
  }

  /**
   * Each input restarts the wait, so typing quickly leads to one search, 100 ms after the last
   * input.
   */
  private onStartSearch(text: string) {
    clearTimeout(this.searchTimer);
    this.searchTimer = window.setTimeout(() => this.search(text), 100);
  }

  private search(text: string) {
    const { districts, districtsFiltered } = context.collections;
    // Empty text brings back all the districts.
    districtsFiltered.reset(text ? districts.search(text) : districts.models);
  }
}
