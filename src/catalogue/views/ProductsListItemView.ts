/*
 * Draws one product as a tile of a grid and turns taps into navigation or notices. Each render
 * gathers the model's data and the tap handlers into one object for a single template, which
 * lit-html then patches into the same element. Whatever depends on the list, such as the search,
 * the position or the text about adverts, is read from the model's collection at that moment and
 * not stored in the tile.
 */
import { html, nothing, render } from 'lit-html';
import { keyed } from 'lit-html/directives/keyed.js';
import { __, context, ListItemView, type ListItemViewOptions, pubsub } from '../../framework';
import { AccessibilityAriaLabelsValuesEnum, report, toPlainText } from '../../shell';
import { openProductPage } from '../controllers/openProduct';
import type { SearchProduct } from '../models/SearchProduct';
import type { SearchProducts } from '../models/SearchProducts';
import type { ProductImpressions } from './ProductImpressions';
import './ProductsListItemView.css';

export interface ProductsListItemViewOptions extends ListItemViewOptions<SearchProduct> {
  /** The names of the list and of its screen for the trackers. */
  analyticsList?: string;
  analyticsScreenName?: string;
  /** Notes what the list shows. A tile without it reports nothing until it is tapped. */
  impressions?: ProductImpressions;
}

interface ProductTile {
  product: SearchProduct;
  /** From this rating on a product is much loved. */
  bestBuyThreshold?: number;
  onOpen(): void;
  onOpenEnergyLabel(): void;
  onExplainSponsored(): void;
}

// Every product has the same elements, and those without a text take no room: while the list
// scrolls, only texts and pictures change.
const productTile = (tile: ProductTile) => {
  const { product, bestBuyThreshold, onOpen, onOpenEnergyLabel, onExplainSponsored } = tile;
  const { attributes, price } = product;
  const { hasPromotion, reviewRatings = 0 } = attributes;
  // A promotion takes the place of "Nuovo", and hasPromotion must be known to be false: a new
  // product with hasPromotion undefined gets neither badge.
  const isNew = attributes.newProduct && hasPromotion !== undefined && !hasPromotion;
  // With a threshold of 4.5, a rating of 4.5 is enough and 4.4 is not. A product without ratings
  // counts as 0, and without a configured threshold no tile gets the mark.
  const isBestBuy = bestBuyThreshold && reviewRatings >= bestBuyThreshold;
  const energyIcon = product.getEnergyIcon();
  // The two parts are printed with a comma between them, the decimals smaller: "499" and "90" read
  // 499,90.
  const [whole, decimals] = price.splitSellingPrice();
  // lit-html writes undefined as an empty text, so a missing prior or suggested price leaves its
  // paragraph in place but empty. Keep to ?hidden and empty texts here: a conditional template
  // would create and remove elements as products change.
  return html`
    <p class="badges">
      <i class="icon-augmented-reality" ?hidden=${!product.hasAR()}></i>
      <span>${isNew ? __('Nuovo') : ''}</span>
      <span>${hasPromotion ? toPlainText(attributes.primaryPromotionTitle) : ''}</span>
      <span>${product.isPreOrder() ? 'Preorder' : ''}</span>
    </p>
    <div class="pictures">
      ${picture(product.getProductImage())} ${picture(product.getPrimaryPromoImage(), 'promotion')}
    </div>
    <p class="marks">
      <button
        class="energy-label"
        aria-label=${AccessibilityAriaLabelsValuesEnum.ENERGY_ICON}
        ?hidden=${!energyIcon}
        @click=${onOpenEnergyLabel}
      >
        ${picture(energyIcon)}
      </button>
      <span class="best-buy" ?hidden=${!isBestBuy}>
        ${__('Più apprezzato')} <i class="icon-star"></i>
      </span>
    </p>
    <button class="title" @click=${onOpen}>${attributes.title}</button>
    <p class="chip" ?hidden=${!attributes.chipLabel}>
      ${attributes.chipLabel} <i class="icon-heart"></i>
    </p>
    <p class="price">${price.get('currency')} ${whole}<small>,${decimals}</small></p>
    <p class="reference-price">
      ${attributes.priorPrice} <b>${attributes.priorPriceDiscountPercentageProvider}</b>
    </p>
    <p class="reference-price">
      ${attributes.suggestedPrice} <b>${attributes.suggestedDiscountPercentage}</b>
    </p>
    <button class="sponsored" ?hidden=${!attributes.sponsored} @click=${onExplainSponsored}>
      ${__('Annuncio')} <i class="icon-info"></i>
    </button>`;
};

/** A new element for each address: an old one would show the last product until the picture comes. */
const picture = (address: string | null, className = '') =>
  keyed(address, address ? html`<img class=${className} src=${address} alt="">` : nothing);

/** A product in a grid. */
export class ProductsListItemView extends ListItemView<SearchProduct> {
  /**
   * Only narrows the inherited type. Without "declare", a real field could be initialised after
   * super() and wipe out what the base class has put there.
   */
  declare options: ProductsListItemViewOptions;
  declare model: SearchProduct;

  constructor(options: ProductsListItemViewOptions) {
    super(options);
    this.setDefaultOptions({ analyticsList: 'Listing', analyticsScreenName: 'search' });
    // The title and the energy label both go through openProduct, so this one call covers the two
    // buttons.
    this.debounce('openProduct');
  }

  addClass() {
    return 'product-list-item';
  }

  onRender() {
    const tile = productTile({
      product: this.model,
      bestBuyThreshold: context.configuration.get('bestBuyThreshold'),
      // The arrows keep the view as "this", since lit-html would call a bare method with the
      // button instead. They also keep the click event from arriving as the options of
      // openProduct.
      onOpen: () => this.openProduct(),
      onOpenEnergyLabel: () => this.openProduct({ openEnergyEfficiencyPage: true }),
      onExplainSponsored: () => this.explainSponsored(),
    });
    render(tile, this.el);
    this.options.impressions?.add(this.model, this.isSearch());
  }

  openProduct({ openEnergyEfficiencyPage = false } = {}) {
    const { model, state } = this;
    const { analyticsList, analyticsScreenName } = this.options;
    // The index counts from 0 within the collection as it is at the tap, and is undefined for a
    // product that belongs to none.
    openProductPage(model, {
      state,
      analyticsList,
      analyticsScreenName,
      openEnergyEfficiencyPage,
      isSearch: this.isSearch(),
      currentProductIndex: model.collection?.indexOf(model),
    });
    // Only a list named "offersList" sends this report. The default name, "Listing", does not.
    if (analyticsList === 'offersList') {
      report('prodotto-volantino', { data: { id: model.get('code') } });
    }
  }

  /**
   * Needs a product whose collection is a SearchProducts with its adServerModel: unlike isSearch,
   * it has no fallback for a product on its own.
   */
  private explainSponsored() {
    const { adsInfo } = this.getList()!.adServerModel.attributes;
    pubsub.trigger('notify', adsInfo, { view: 'NotificationInformationView' });
  }

  private isSearch() {
    // A missing or empty lastQuery gives false, as for a list that was opened without a search
    // text.
    return Boolean(this.getList()?.lastQuery);
  }

  /** What the product was found by. */
  private getList() {
    // Backbone sets this when a model first joins a collection and doesn't change it when the
    // model joins another. The cast therefore holds only for products that a SearchProducts has
    // created or taken in first.
    return this.model.collection as SearchProducts | undefined;
  }
}
