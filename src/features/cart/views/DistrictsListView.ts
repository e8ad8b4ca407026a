/*
 * Lists the provinces and, on a tap, opens a page with the stores of the chosen one. The stores'
 * collection comes from the caller and is shared with that page: it is emptied, the page is opened
 * on it, and then readStores fills it. A store chosen on the page is passed on through this list.
 */
import { html } from 'lit-html';
import {
  ask,
  ListItemView,
  type ListItemViewOptions,
  type ListSelection,
  ListView,
  type ListViewOptions,
} from '#framework';
import { openPage, report, whileBusy } from '#shell';
import type { DeliveryStores } from '../../stores/models/DeliveryStores';
import type { District } from '../../stores/models/Districts';
import type { Store } from '../../stores/models/Store';
import { DeliveryStoresPage } from './DeliveryStoresPage';
import './DistrictsListView.css';

interface DistrictsListViewOptions extends ListViewOptions<District> {
  /** Takes the stores of the province that the shopper chooses. */
  storesCollection: DeliveryStores<unknown>;
}

class DistrictsListItemView extends ListItemView<District> {
  onRender() {
    const name = String(this.model);
    this.renderTemplate(html`<button>${name} <i class="icon-arrow-right"></i></button>`);
  }
}

/** The provinces. A tap opens the stores of one. Triggers "storeSelected" (store). */
export class DistrictsListView extends ListView<District> {
  declare options: DistrictsListViewOptions;

  constructor(options: Partial<DistrictsListViewOptions>) {
    super({ itemClass: 'province-list-item', itemHeight: 48, ...options });
  }

  addClass() {
    return 'districts-list';
  }

  getListItemViewAtIndexWithOptions(_index: number, options: ListItemViewOptions<District>) {
    return new DistrictsListItemView(options);
  }

  onSelectItem({ view: { model: district } }: ListSelection<District>, done: () => void) {
    if (!district) return done();
    const { storesCollection: collection } = this.options;
    // Emptied before the page opens, so the stores of the province chosen before don't appear
    // under the new title.
    collection.reset();
    const createPage = (place: object) => {
      const animated = !this.isTablet;
      const title = String(district);
      const page = new DeliveryStoresPage({ ...place, animated, title, collection });
      this.listenTo(page, 'storeSelected', (store: Store) => this.trigger('storeSelected', store));
      // The selection ends only when the new page has had the time to slide in.
      setTimeout(done, page.getAnimationPushDuration());
      return page;
    };
    openPage(createPage, { state: this.state, animatePreviousView: false });
    this.readStores(district);
  }

  private async readStores(district: District) {
    const { storesCollection } = this.options;
    const data = { district: district.get('code') };
    // The district's code limits the request, and reset replaces the collection's content in one
    // go instead of merging into it.
    const reading = ask(handlers =>
      storesCollection.fetch({ ...handlers, network: 'cart:stores', reset: true, data }),
    );
    // Without a result there is nothing to report; the page stays open.
    if (!(await whileBusy(reading))) return;
    report('availabilityList', { ...storesCollection.toAnalytics(), type: 'district' });
  }
}
