/*
 * Draws the first products of a search as tiles below a price message, and a button that opens the
 * whole list. The first drawing makes the sub-views and, on the way, notes what the trackers
 * should hear of each product. These notes wait until the shopper first presses inside the
 * container; then they go out as one event. Sponsored products don't wait: the ad server hears of
 * them while the tiles are made.
 */
import { html, nothing } from 'lit-html';
import { __, AppView, type BaseViewOptions } from '#framework';
import { openPage, report } from '#shell';
import type { ProductAnalytics } from '../../../shell/analytics';
import { PriceMessageView, ProductsListItemView, ProductsPage } from '../../catalogue';
import { AdServer } from '../../catalogue/models/AdServer';
import type { SearchProducts } from '../../catalogue/models/SearchProducts';
import './OffersView.css';

interface OffersViewOptions extends BaseViewOptions {
  collection: SearchProducts;
  /** How many products are shown, 12 unless given. */
  maxProducts?: number;
}

interface Offers {
  priceMessage: HTMLElement;
  tiles: HTMLElement[];
  isTablet: boolean;
  onLoadMore(): void;
}

/**
 * Without tiles the button is left out too, and the price message stands alone.
 */
const offers = ({ priceMessage, tiles, isTablet, onLoadMore }: Offers) => html`
  <div class="container">${priceMessage} ${tiles}</div>
  ${tiles.length > 0 ? loadMore(isTablet, onLoadMore) : nothing}`;

const loadMore = (isTablet: boolean, onLoadMore: () => void) => html`
  <div class="load-more">
    <p>
      ${__('Scopri tutte le')} <b>${isTablet ? __('offerte imperdibili') : __('offerte')}</b>
      ${isTablet ? __('del momento!') : nothing}
    </p>
    <button @click=${onLoadMore}>${__('Mostra')} <i class="icon-arrow-right"></i></button>
  </div>`;

const analytics = { list: 'offersList', screenName: 'home' };

/** The first products of the flyer, and the way to all of them. */
export class OffersView extends AppView {
  declare options: OffersViewOptions;
  declare collection: SearchProducts;

  /** What the trackers hear of the products as soon as the shopper touches them. */
  productsForAnalytics: ProductAnalytics[] = [];

  addClass() {
    return 'offers';
  }

  onRender(rendered: boolean) {
    // Another pass would add the sub-views again under the same names and refill the list of
    // impressions, so that products already reported would go out once more.
    if (rendered) return;
    const { state, collection, isTablet } = this;
    const priceMessage = new PriceMessageView({ state, collection });
    this.addSubView('priceMessage', priceMessage);
    const tiles = this.renderCollection(collection);
    const onLoadMore = () => this.onLoadMoreClick();
    const template = offers({
      priceMessage: priceMessage.render().el,
      tiles,
      isTablet,
      onLoadMore,
    });
    this.renderTemplate(template);
    // A pointerdown comes before the click, so the impressions are sent before a tile reacts to
    // the same tap. The load-more button lies outside the container and doesn't set this off.
    this.el.querySelector('.container')!.addEventListener('pointerdown', () => {
      this.onFirstScrollSendAnalytics();
    });
  }

  onLoadMoreClick() {
    const { state, collection } = this;
    openPage(place => new ProductsPage({ ...place, collection, title: __('Volantino') }), {
      state,
      animatePreviousView: false,
    });
    report('mostra-tutte-volantino');
  }

  /** Reports the products once. */
  onFirstScrollSendAnalytics() {
    const impressions = this.productsForAnalytics;
    if (impressions.length > 0) report('productImpression', { ecommerce: { impressions } });
    // A new array instead of emptying the old one: the payload just reported still holds that one.
    // Later presses find no entries and send nothing.
    this.productsForAnalytics = [];
  }

  renderCollection(collection: SearchProducts) {
    // A maxProducts of 0 stays 0, since ?? falls back to 12 for null and undefined alone.
    const products = collection.first(this.options.maxProducts ?? 12);
    this.productsForAnalytics = products.map(product =>
      product.toAnalytics({ position: true, ...analytics }),
    );
    // Of 12 products with 2 that carry a productAdsId, these 2 go out in one call; with none there
    // is no call.
    const sponsored = this.productsForAnalytics.filter(({ productAdsId }) => productAdsId);
    if (sponsored.length > 0) new AdServer().sendInfoProdctsList(sponsored);
    return products.map(model => {
      const tile = new ProductsListItemView({
        state: this.state,
        model,
        triggerClick: true,
        analyticsScreenName: analytics.screenName,
        analyticsList: analytics.list,
        skipAnalyticsCauseProductComeFromOffers: true,
      });
      this.addSubView(String(model.id), tile);
      return tile.render().el;
    });
  }
}
