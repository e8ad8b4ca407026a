import { __, NavigationModalView, type NavigationModalViewOptions } from '#framework';
import { AppNavigationView } from '#shell';
import { type FiltersOptions, narrowProducts } from '../controllers/narrowProducts';
import type { SearchProducts, Sort } from '../models/SearchProducts';
import { FacetsPage } from './FacetsPage';
import './FacetsModalView.css';

type FacetsModalViewOptions = NavigationModalViewOptions & FiltersOptions;

/** How long a choice waits for the next one, in milliseconds. */
const PAUSE = 300;

/**
 * The filters of a list, over the whole app. Each choice is searched for at once, so that the list
 * behind and the button below follow it. The order counts when the shopper confirms.
 */
export class FacetsModalView extends NavigationModalView {
  declare options: FacetsModalViewOptions;
  declare collection: SearchProducts;

  private facetsPage: FacetsPage;
  private timer = 0;
  private hasFailed = false;

  constructor(options: FacetsModalViewOptions) {
    super({
      navigationViewClass: AppNavigationView,
      buttons: { reset: __('Reset filtri'), confirm: __('Mostra prodotti trovati') },
      ...options,
    });
    const { state, collection } = this;
    const { categoryColor = 'C0', openSection } = options;
    this.setCategoryColor(categoryColor);
    // What a failed search had asked for is not on show.
    collection.setFilters(collection.getQueryAndFilters().filters!, { silent: true });
    this.facetsPage = new FacetsPage({ state, collection, categoryColor, openSection });
    this.addSubView('facetsPage', this.facetsPage);
    this.listenTo(this.facetsPage, 'close', this.onClose);
    this.listenTo(this.facetsPage, 'filter', this.confirm);
    this.listenTo(collection.getFacets(), 'change:selected', this.onFacetSelectedChange);
    this.updateShowResultsText(collection.numberOfHits);
  }

  addClass() {
    return 'facets-modal';
  }

  onRender(rendered: boolean) {
    super.onRender(rendered);
    if (!rendered) this.facetsPage.viewstack.pushView(this.facetsPage);
  }

  /** Tells on the button how many products there are; -2 stands for a failed search. */
  updateShowResultsText(count: number) {
    const texts: Record<number, string> = {
      [-2]: __('Ops...la ricerca ha dato problemi'),
      0: __('Nessun prodotto trovato'),
      1: __('%s prodotto trovato', 1),
    };
    const confirm = texts[count] ?? __('%s prodotti trovati', count);
    this.setButtons({ ...this.buttons, confirm });
  }

  onFacetSelectedChange() {
    this.delayedApplyFilters();
  }

  /** Choices made in quick succession cost one search, also when the dialog closes meanwhile. */
  delayedApplyFilters() {
    clearTimeout(this.timer);
    this.timer = window.setTimeout(() => this.applyFilters(), PAUSE);
  }

  async applyFilters(sort?: Sort) {
    const { collection } = this;
    clearTimeout(this.timer);
    const isDone = await narrowProducts(collection, { filters: collection.getFilters(), sort });
    this.hasFailed = !isDone;
    this.updateShowResultsText(isDone ? collection.numberOfHits : -2);
  }

  /** Takes back what the shopper has chosen. What the list is about stays. */
  onReset() {
    this.collection.setFilters({}, { silent: false });
    this.facetsPage.refresh();
  }

  onConfirm() {
    this.confirm();
  }

  /** First leads back from the values of a filter, and then to the list. */
  confirm() {
    const { viewstack } = this.facetsPage;
    if (viewstack.size() > 1) {
      viewstack.popViewToInstance(this.facetsPage, { popInstance: false, animated: true });
      return;
    }
    const { collection } = this;
    const sort = this.facetsPage.getSort();
    const showFromStart = () => collection.trigger('reset', collection, {});
    this.close();
    if (sort === collection.getLastSort() && !this.hasFailed) showFromStart();
    else this.applyFilters(sort).then(showFromStart);
  }

  onCancel() {
    this.close();
  }

  close() {
    this.facetsPage.settle();
    super.close();
  }
}
