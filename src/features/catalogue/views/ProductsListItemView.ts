/*
 * Draws one product as a tile and passes on what happens to it: a tap to the product page, a first
 * showing to the trackers. One tile can serve several products in turn, so its pictures and
 * buttons are made once and each render gives them the current model. The template gets everything
 * as values and callbacks and keeps no state. Search query, position and recommendation are read
 * from the model's collection when they are needed, and a product outside a collection goes
 * without them.
 */
import { html } from 'lit-html';
import { when } from 'lit-html/directives/when.js';
import { ButtonWishlistView, createPicture, NvtCompareButtonView, showPicture } from '#buttons';
import { __, context, ListItemView, type ListItemViewOptions } from '#framework';
import { AccessibilityAriaLabelsValuesEnum, report, showInfoBanner, toPlainText } from '#shell';
import { openProductPage } from '../controllers/openProduct';
import type { Product } from '../models/Product';
import type { PrudSysProducts } from '../models/PrudSysProducts';
import type { SearchProduct } from '../models/SearchProduct';
import type { SearchProducts } from '../models/SearchProducts';
import { ProductImpressions } from './ProductImpressions';
import { priceLines } from './priceLines';
import './ProductsListItemView.css';

export interface ProductsListItemViewOptions extends ListItemViewOptions<SearchProduct> {
  /** The names of the list and of its screen for the trackers. */
  analyticsList?: string;
  analyticsScreenName?: string;
  /** Reports what the list shows. Tiles outside a list share one. */
  impressions?: ProductImpressions;
  /** For a host that reports by itself what it shows. */
  skipAnalyticsCauseProductComeFromOffers?: boolean;
  /** Hosts may say so, but a tap opens the product in any case. */
  triggerClick?: boolean;
}

interface ProductTile {
  product: SearchProduct;
  pictures: Record<'product' | 'promotion' | 'energyLabel', HTMLImageElement>;
  buttons: HTMLElement[];
  /** From this rating on a product is much loved. */
  bestBuyThreshold?: number;
  onOpen(): void;
  onOpenEnergyLabel(): void;
  onExplainSponsored(): void;
}

const productTile = (tile: ProductTile) => {
  const { product, pictures, buttons, bestBuyThreshold, onOpen, onOpenEnergyLabel } = tile;
  const { attributes } = product;
  // Without a threshold there is no mark. A missing rating becomes NaN, for which the comparison
  // is false; 4.5 passes a threshold of 4.
  const isBestBuy = bestBuyThreshold && Number(attributes.reviewRatings) >= bestBuyThreshold;
  return html`
    <p class="badges">
      ${when(product.hasAR(), () => html`<i class="icon-augmented-reality"></i>`)}
      ${listBadges(product).map(badge => html`<span>${badge}</span>`)}
    </p>
    <div class="pictures">
      ${pictures.product} ${when(product.getPrimaryPromoImage(), () => pictures.promotion)}
    </div>
    <p class="marks">
      ${when(product.getEnergyIcon(), () => energyLabel(pictures.energyLabel, onOpenEnergyLabel))}
      ${when(isBestBuy, () => html`${__('Più apprezzato')} <i class="icon-star"></i>`)}
    </p>
    ${buttons}
    <button class="title" @click=${onOpen}>${attributes.title}</button>
    ${priceLines(product)}
    ${when(attributes.sponsored, () => sponsoredLabel(tile.onExplainSponsored))}`;
};

const energyLabel = (picture: HTMLImageElement, onOpen: () => void) => html`
  <button
    class="energy-label"
    aria-label=${AccessibilityAriaLabelsValuesEnum.ENERGY_ICON}
    @click=${onOpen}
  >
    ${picture}
  </button>`;

const sponsoredLabel = (onExplain: () => void) => html`
  <button class="sponsored" @click=${onExplain}>
    ${__('Annuncio')} <i class="icon-info"></i>
  </button>`;

function listBadges(product: SearchProduct) {
  const { newProduct, hasPromotion, primaryPromotionTitle } = product.attributes;
  // hasPromotion must be known: 0 lets a new product be called new, while undefined shows no badge
  // for it.
  const isNew = newProduct && hasPromotion !== undefined && !hasPromotion;
  const badges = [
    isNew && __('Nuovo'),
    hasPromotion && toPlainText(primaryPromotionTitle),
    product.isPreOrder() && 'Preorder',
  ];
  // Conditions that failed leave values such as 0, undefined or false in the array, and each would
  // otherwise get a span of its own.
  return badges.filter(Boolean);
}

/**
 * Lives as long as the module, so a product seen in several places outside lists is reported once
 * for all of them.
 */
const impressionsOutsideLists = new ProductImpressions();

/** A product in a grid. */
export class ProductsListItemView extends ListItemView<SearchProduct> {
  declare options: ProductsListItemViewOptions;
  declare model: SearchProduct;

  private pictures = {
    product: createPicture(),
    promotion: createPicture('promotion'),
    energyLabel: createPicture(),
  };
  private buttons: (ButtonWishlistView | NvtCompareButtonView)[];

  /** A product of the commerce server has the same operations. */
  constructor(
    options: Omit<ProductsListItemViewOptions, 'model'> & { model?: SearchProduct | Product },
  ) {
    super(options as ProductsListItemViewOptions);
    // Comes before the buttons are made, since the heart takes analyticsList from the options.
    this.setDefaultOptions({
      analyticsList: 'Listing',
      analyticsScreenName: 'search',
      impressions: impressionsOutsideLists,
    });
    const { model } = this;
    const heart = new ButtonWishlistView({ model, itemListName: this.options.analyticsList });
    this.buttons = [heart, new NvtCompareButtonView({ model })];
    for (const button of this.buttons) this.addSubView(button.cid, button);
    // Two quick taps open the product once. The title and the energy label share this method.
    this.debounce('openProduct');
    this.listenTo(context.network, 'online', this.render); // some pictures may be missing
  }

  addClass() {
    return 'product-list-item';
  }

  onRender(rendered: boolean) {
    const { model: product, pictures, buttons } = this;
    // Called even when the product has no such picture, so that none stays from the product
    // before.
    showPicture(pictures.product, product.getProductImage());
    showPicture(pictures.promotion, product.getPrimaryPromoImage());
    showPicture(pictures.energyLabel, product.getEnergyIcon());
    const tile = productTile({
      product,
      pictures,
      buttons: buttons.map(({ el }) => el),
      bestBuyThreshold: context.configuration.get('bestBuyThreshold'),
      onOpen: () => this.openProduct(),
      onOpenEnergyLabel: () => this.openProduct({ openEnergyEfficiencyPage: true }),
      onExplainSponsored: () => this.explainSponsored(),
    });
    this.renderTemplate(tile);
    // On the first render the buttons still have to draw themselves. Later they are only handed
    // the model, which may be another by then.
    if (rendered) this.updateActionsModel(product);
    else for (const button of buttons) button.renderNow();
    // Renders repeat, for instance when the network returns, but a code that was already added is
    // skipped there.
    this.noteImpression();
  }

  /** Hands another product to the buttons of the tile. */
  updateActionsModel(product: SearchProduct) {
    for (const button of this.buttons) button.updateModel(product);
  }

  /** Marks the tile itself. Its button follows the comparison anyway. Agreed name. */
  setItemCompareActive() {
    this.el.classList.add('product-compare-active');
  }

  /** Agreed name. */
  removeItemCompareActive() {
    this.el.classList.remove('product-compare-active');
  }

  openProduct({ openEnergyEfficiencyPage = false } = {}) {
    const { model, state } = this;
    const { analyticsList, analyticsScreenName } = this.options;
    openProductPage(model, {
      state,
      analyticsList,
      analyticsScreenName,
      openEnergyEfficiencyPage,
      isSearch: this.isSearch(),
      currentProductIndex: model.collection?.indexOf(model),
      recommendation: this.getRecommendation(),
    });
    // Tiles of the offers list send this event in addition to the click that opening the page
    // reports.
    if (analyticsList === 'offersList') {
      report('prodotto-volantino', { data: { id: model.get('code') } });
    }
  }

  private noteImpression() {
    const { model: product, options } = this;
    if (options.skipAnalyticsCauseProductComeFromOffers) return;
    const { analyticsList: list, analyticsScreenName: screenName } = options;
    options.impressions!.add({ product, list, screenName, isSearch: this.isSearch() });
  }

  private explainSponsored() {
    // Only sponsored products have the button for this. It needs a collection with an
    // adServerModel; if that has no adsInfo, the banner opens with an empty text.
    const { adsInfo: text = '' } = this.getList()!.adServerModel.attributes;
    showInfoBanner({ text, type: 'info-grey' });
  }

  private isSearch() {
    // An empty query or a product without a collection counts as no search.
    return Boolean(this.getList()?.lastQuery);
  }

  /** What recommended the product. It goes with the event, but the engine itself is told nothing. */
  private getRecommendation() {
    // Other kinds of collection come here too. Those without a box give undefined; box "product"
    // and template "similar" give the list name "product - similar".
    const list = this.model.collection as unknown as Partial<PrudSysProducts> | undefined;
    const { box, template } = list ?? {};
    return box ? { list: `${box} - ${template}`, box, template } : undefined;
  }

  /** What the product was found by. */
  private getList() {
    // The type is only asserted: the collection may be of another kind or absent, which callers
    // have to allow for.
    return this.model.collection as SearchProducts | undefined;
  }
}
