import { LateApplePayView } from '#buttons';
import { type BaseView, context, device, requestNextAnimationFrame } from '#framework';
import {
  createPageBar,
  createRetry,
  openPage,
  PageViewWithAriaHiddenHandler,
  type Place,
  report,
} from '#shell';
import type { ProductPageOptions } from '../../catalogue';
import { type LoadOutcome, loadProduct } from '../../catalogue/models/loadProduct';
import type { Product } from '../../catalogue/models/Product';
import { detailPages } from './detailPages';
import { type DetailKey, detailKeys, details } from './details';
import { getCategoryLook } from './getCategoryLook';
import { MiniProductView } from './MiniProductView';
import { openManualUrl } from './manualRow';
import { ProductDetailModalView } from './ProductDetailModalView';
import type { ProductDetailPage } from './ProductDetailPage';
import type { ProductGalleryView } from './ProductGalleryView';
import {
  columns,
  firstSections,
  type Layout,
  type SectionName,
  sectionNames,
  sections,
} from './sections';
import './ProductPage.css';
import './productIcons.css';

/** Everything about a product. */
export class ProductPage extends PageViewWithAriaHiddenHandler<Product> {
  declare options: ProductPageOptions;
  declare model: Product;

  private layout: Layout;
  private look = getCategoryLook(this.model);
  protected barColor = this.look.primaryColor;
  private columns: HTMLElement[];
  private loading: Promise<LoadOutcome> = Promise.resolve('loaded');
  /** Another product was opened before this one had come. */
  private isReplaced = false;
  /** The panel that shows the details on a tablet. */
  private detailModal?: ProductDetailModalView;

  constructor(options: ProductPageOptions) {
    super(options);
    const { model, look } = this;
    this.layout = options.layout ?? (this.isTablet ? 'large' : 'small');
    this.columns = columns[this.layout].map(() => document.createElement('div'));
    this.el.classList.add(this.layout, look.classNameByCategory);
    const bar = createPageBar(this, {
      hasSearch: true,
      addClass: `product-page-navigation-bar category-bar ${look.classNameByCategory}`,
      center: model.getCategoryName(),
      categoryColor: model.getMainCategoryId() ?? 'C0',
    });
    this.addSubView('navigationBar', bar);
    model.set('itemListName', 'productDetail');
    this.reportView();
  }

  addClass() {
    return 'product-page';
  }

  get listName() {
    return 'product';
  }

  getFooterHeight() {
    return this.getSubView<MiniProductView>('miniProduct')?.coveredHeight ?? 0;
  }

  onPush() {
    for (const column of this.columns) column.className = 'column overflow-scroll';
    this.el.append(...this.columns);
    // The soft keyboard would cover what the shopper looks for.
    this.el.addEventListener('touchmove', () => this.closeKeyboard(), { passive: true });
    for (const name of firstSections) this.addSection(name);
    if (!this.options.isLoaded) this.loading = this.load();
    // Both are there by the time that the page shows them, and push nothing away.
    LateApplePayView.prepare().catch(() => {}); // its place tries again
    setTimeout(() => this.model.retriveFlixmediaProductId(), 50);
  }

  async onRender(rendered: boolean) {
    if (!rendered) this.showRest(await this.loading);
  }

  onActivate(isPush: boolean) {
    super.onActivate(isPush);
    if (this.isReplaced) this.reload();
  }

  /** Opens the page about one side of the product, or the document in its place. */
  openDetail(key: DetailKey) {
    const createPage = this.getDetailPage(key);
    if (!createPage) return;
    if (this.layout === 'small') openPage(createPage, { state: this.state });
    else if (this.detailModal) this.detailModal.setDetailPage(key, createPage);
    else this.openDetailModal(key, createPage);
  }

  /** Asks the server when the page moves: a request takes a slow phone as long as a frame. */
  private async load() {
    await new Promise(requestNextAnimationFrame);
    return loadProduct(this.model);
  }

  private onClickDetail(key: DetailKey) {
    report('select_content', { content_type: 'sidebar', item_id: details[key].itemId });
    this.openDetail(key);
  }

  private getDetailPage(key: DetailKey) {
    const { model, look } = this;
    const name = model.toAnalyticsUrl().slice(1, -1); // as the trackers have always known it
    const hasOnlyDocument = key === 'energy-efficiency' && !details[key].isOffered(model);
    const screenName = hasOnlyDocument ? name : `${name}/${details[key].screenName}`;
    report('screenView', { screenType: 'product', screenName, id: model.get('code') });

    if (hasOnlyDocument) openManualUrl(model.get('energyLabels') ?? []);
    else if (key === 'info-product' && isOldIos()) context.page.openUrl(model.getFlixmediaUrl()!);
    else {
      const Page = detailPages[key];
      return (place: Place) => new Page({ ...place, ...look, model });
    }
  }

  private openDetailModal(detail: DetailKey, createPage: (place: Place) => ProductDetailPage) {
    const { model, look } = this;
    const modal = new ProductDetailModalView({
      detail,
      createPage,
      categoryClass: look.classNameByCategory,
      enableButtons: detailKeys
        .filter(key => details[key].isOffered(model))
        .map(key => details[key].enableKey),
    });
    this.listenTo(modal, 'change:detail', this.openDetail);
    this.listenToOnce(modal, 'pop', () => {
      this.detailModal = undefined;
    });
    this.detailModal = modal;
    context.viewstack.pushView(modal, { animated: true });
  }

  /** All at once when the product is there, so that nothing jumps. */
  private async showRest(outcome: LoadOutcome) {
    this.isReplaced = outcome === 'replaced';
    if (outcome === 'failed') this.showRetry();
    if (outcome !== 'loaded') return;
    this.model.trigger('change', this.model);
    for (const name of sectionNames.filter(other => !firstSections.includes(other))) {
      if (this.viewstack.indexOf(this) < 0) return; // on its way out
      this.addSection(name);
      await new Promise(requestAnimationFrame); // a finger may scroll meanwhile
    }
    if (this.layout === 'small') this.addMiniProduct();
    this.getSubView<ProductGalleryView>('gallery')!.reportPicture();
    if (this.options.openEnergyEfficiencyPage) this.openEnergyLabel();
  }

  private showRetry() {
    const retry = createRetry(() => this.reload());
    this.addSubView('retry', retry);
    this.columns[0]!.append(retry.render().el);
  }

  private async reload() {
    const outcome = await loadProduct(this.model);
    this.removeSubView('retry');
    if (!this.destroyed) this.showRest(outcome);
  }

  private addSection(name: SectionName) {
    const { model, state, layout } = this;
    const column = columns[layout].findIndex(names => names.includes(name));
    if (column < 0) return;
    const { itemListNameToCart } = this.options;
    const section = sections[name]({ model, state, layout, itemListNameToCart });
    this.addSubView(name, section);
    this.listenTo(section, 'detail', this.onClickDetail);
    this.columns[column]!.append(section.render().el);
  }

  /** Takes over from the buttons to buy, once these were scrolled away. */
  private addMiniProduct() {
    const miniProduct = new MiniProductView({ model: this.model });
    this.addSubView('miniProduct', miniProduct);
    this.el.append(miniProduct.render().el);
    miniProduct.standInFor(this.getSubView<BaseView>('purchase')!, this.columns[0]!);
  }

  /** The list has told where it shows the energy class. */
  private openEnergyLabel() {
    if (this.model.energyIconImages.getZoom().length === 0) return;
    setTimeout(() => {
      if (this.viewstack.getView() === this) this.openDetail('energy-efficiency');
    }, 400);
  }

  /** Tells what the product was like when the page opened, and how many are in stock. */
  private async reportView() {
    const { model } = this;
    const screenName = model.toAnalyticsUrl();
    const item = model.toAnalytics();
    const inStockItems = await model.getInStockItems(10);
    const products = [{ ...item, screenName, inStockItems }];
    report('productView', {
      ecommerce: { detail: { actionField: { list: screenName }, products } },
    });
  }
}

/** Its frames can't show the presentations of the makers. */
function isOldIos() {
  const system = device.getOS();
  return system.name === 'iOS' && system.version[0]! < 12;
}
