/*
 * Offers stores under two tabs, one for those near the device and one for provinces that can be
 * searched. Resuming the page starts the search by position, but only while the nearby tab is
 * open; otherwise it is put off until showTab opens that tab. The outcome goes through
 * changeStatus, which makes the template show either the list or the reason why there is none.
 * Typed text narrows a collection in the shared context, from which the list of provinces is
 * drawn. A store picked in either list leaves the page as one and the same event.
 */
import { html, nothing, render } from 'lit-html';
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
} from '../../framework';
import { platform } from '../../platform';
import { coverApp } from '../../shell';
import { loadDistricts } from '../../stores/controllers/loadDistricts';
import type { DeliveryStores, NearbyCallback } from '../../stores/models/DeliveryStores';
import type { District } from '../../stores/models/Districts';
import { PERMISSION_DENIED } from '../../stores/models/Geolocation';
import type { Store } from '../../stores/models/Store';
import { DeliveryStoresListView } from './DeliveryStoresListView';
import { DistrictsListView } from './DistrictsListView';
import '../../shell/views/emptyScreen.css';
import './StoreChooserPage.css';

export interface StoreChooserPageOptions<TModel extends Model = Model>
  extends PageViewOptions<TModel> {
  /** Where it can be collected: in the province that the shopper chooses, and near the device. */
  deliveryStores: DeliveryStores<unknown>;
  /**
   * The page fills this collection itself in onResume. The other one is just handed on to the list
   * of provinces.
   */
  deliveryStoresCloseToYou: DeliveryStores<unknown>;
}

type SearchFailure = Parameters<NearbyCallback>[0];
type Tab = 'nearby' | 'districts';

/**
 * The order of the keys is the order of the tabs. The labels are translated when the template is
 * rendered, not here, where the code runs once as the module loads.
 */
const tabs: Record<Tab, string> = { nearby: 'Vicino a te', districts: 'Per provincia' };

/**
 * Both panels stay in the document and are merely hidden, so changing tabs keeps the lists and the
 * search field as they were. Any status other than disabled, even none yet, shows the nearby list.
 */
const chooser = (page: StoreChooserPage) => html`
  <div class="tabs" role="tablist">
    ${Object.entries(tabs).map(
      ([tab, label]) => html`
        <button
          role="tab"
          aria-selected=${tab === page.tab}
          @click=${() => page.showTab(tab as Tab)}
        >${__(label)}</button>`,
    )}
  </div>
  <div class="nearby" role="tabpanel" aria-label=${__(tabs.nearby)} ?hidden=${page.tab !== 'nearby'}>
    ${page.status === StoreChooserPage.STATUS_DISABLED ? explanation(page) : nothing}
    <div class="list" ?hidden=${page.status === StoreChooserPage.STATUS_DISABLED}>
      ${page.closeToYouList.el}
    </div>
  </div>
  <div class="districts" role="tabpanel" aria-label=${__(tabs.districts)} ?hidden=${page.tab !== 'districts'}>
    ${page.searchBar.el}
    <div class="list">${page.districtsList.el}</div>
  </div>`;

/**
 * A refused permission is something the shopper can change, so only that case explains how, with a
 * button where the platform can open its settings. Other failures get a plain message.
 */
const explanation = (page: StoreChooserPage) => html`
  <div class="empty-screen" role="status">
    <i class="nvt-icon-locator"></i>
    ${
      page.isPositionRefused
        ? html`
          <p>
            ${__('Abilita la geolocalizzazione dal pannello impostazioni per trovare gli store vicini a te')}
          </p>
          ${platform.systemSettings ? settingsButton(page) : nothing}`
        : html`<p>${__('Attualmente non è possibile stabilire la tua posizione')}</p>`
    }
  </div>`;

const settingsButton = (page: StoreChooserPage) => html`
  <button class="main-action" @click=${() => page.onSettingsButtonClicked()}>
    ${__('Impostazioni')}
  </button>`;

/**
 * The stores where something can be collected: those near the shopper, or those of a province.
 * Triggers "storeSelected" (store).
 */
export class StoreChooserPage<TModel extends Model = Model> extends PageView<TModel> {
  static readonly STATUS_DISABLED = 'disabled';
  static readonly STATUS_ENABLED = 'enabled';

  declare options: StoreChooserPageOptions<TModel>;

  tab: Tab = 'nearby';
  isPositionRefused = false;
  /** Whether the stores near the device are still to be looked for. */
  private isSearchDue = false;
  searchBar = new SearchFilterView({ placeholder: __('Cerca provincia'), cancelText: '' });
  closeToYouList: DeliveryStoresListView;
  districtsList: DistrictsListView;
  private searchTimer = 0;

  constructor(options: StoreChooserPageOptions<TModel>) {
    super(options);
    const { state } = this;
    const { deliveryStores, deliveryStoresCloseToYou } = options;
    // The callback may come before the lists below exist, because search touches only the
    // collections of the context. Empty text fills the filtered collection with all the districts.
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
    // The cast is for the compiler: the template takes the page with the default model type, not
    // with TModel.
    render(chooser(this as unknown as StoreChooserPage), this.el);
    if (rendered) return;
    for (const view of [this.searchBar, this.closeToYouList, this.districtsList]) view.render();
  }

  onDestroy() {
    super.onDestroy();
    // A search still waiting would otherwise reset the shared filtered districts after the page
    // has gone.
    clearTimeout(this.searchTimer);
  }

  /** Shows the stores near the device, or why there are none. */
  changeStatus(status: unknown, failure?: SearchFailure) {
    this.status = status;
    // Computed anew at each call, so a success, which passes no failure, clears an earlier
    // refusal.
    this.isPositionRefused = (failure as { code?: number })?.code === PERMISSION_DENIED;
    // Before the first render the status is just kept, and that render then shows it.
    if (this.rendered) this.render();
  }

  /** Looks for the stores near the device as soon as their tab is open. */
  async onResume() {
    // On the nearby tab this clears the mark before the search begins, so changing tabs meanwhile
    // does not start a second one. On the other tab it sets the mark and stops there.
    this.isSearchDue = this.tab !== 'nearby';
    if (this.isSearchDue) return;
    const { STATUS_DISABLED, STATUS_ENABLED } = StoreChooserPage;
    const { deliveryStoresCloseToYou } = this.options;
    try {
      await coverApp(call(done => deliveryStoresCloseToYou.fetchByCurrentPosition(done)));
      // Cleared again because the page may have been resumed on the other tab during the wait,
      // which sets the mark.
      this.isSearchDue = false;
      this.changeStatus(STATUS_ENABLED);
    } catch (failure) {
      // A search that was called off stays due and leaves the status alone, so opening the nearby
      // tab tries again. After a real failure the tab alone does not repeat it; resuming the page
      // there does.
      this.isSearchDue = isCalledOff(failure);
      if (!this.isSearchDue) this.changeStatus(STATUS_DISABLED, failure as SearchFailure);
    }
  }

  showTab(tab: Tab) {
    // The search field is hidden along with its tab, so the keyboard must not stay open for it.
    this.closeKeyboard();
    this.tab = tab;
    this.render();
    // This may run for either tab: on the provinces tab onResume only marks the search as due
    // again.
    if (this.isSearchDue) this.onResume();
  }

  onSettingsButtonClicked() {
    if (this.isAndroid) platform.systemSettings?.openLocation();
    else platform.systemSettings?.openApp();
  }

  onSelectedStore(store: Store) {
    this.trigger('storeSelected', store);
  }

  private onStartSearch(text: string) {
    // Each keystroke restarts the wait of 100 ms. Keys at 0, 60 and 120 ms give a single search at
    // about 220 ms, with the last text.
    clearTimeout(this.searchTimer);
    this.searchTimer = window.setTimeout(() => this.search(text), 100);
  }

  private search(text: string) {
    const { districts, districtsFiltered } = context.collections;
    // Every search starts from the full collection, not from the previous result, so deleting
    // letters brings districts back.
    districtsFiltered.reset(text ? districts.search(text) : districts.models);
  }
}
