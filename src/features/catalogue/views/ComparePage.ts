/*
 * Compares the chosen products in a table with one column for each and, once all are loaded, their
 * features in groups below. The constructor creates the price message and the buttons of each
 * product as subviews, then starts loading; rendering places their elements into the template.
 * Loading ends either with the merged features or with a retry element that runs it again.
 * Removing a product takes it out of both the shared collection and the page's own list, and
 * closes the page when too few are left.
 */
import { html } from 'lit-html';
import { repeat } from 'lit-html/directives/repeat.js';
import { when } from 'lit-html/directives/when.js';
import { ButtonCartView, ButtonWishlistView } from '#buttons';
import { __, type BaseView, context, PageView } from '#framework';
import { createPageBar, createRetry, type Place } from '#shell';
import { ComparedProducts } from '../models/ComparedProducts';
import { loadProduct } from '../models/loadProduct';
import { type ComparedGroup, mergeClassifications } from '../models/mergeClassifications';
import { Product } from '../models/Product';
import { PriceMessageView } from './PriceMessageView';
import { priceLines } from './priceLines';
import './categoryBar.css';
import './ComparePage.css';

/** The height of a column's head while the features are scrolled, in pixels. */
const LOW_HEAD = 116;

/**
 * Everything the templates need, so that they never reach into the page itself.
 */
interface Comparison {
  products: Product[];
  /** Empty until all products are loaded. */
  groups: ComparedGroup[];
  priceMessage: HTMLElement;
  /** In place of the groups, when a product could not be loaded. */
  retry?: HTMLElement;
  getButtons(product: Product): HTMLElement[];
  onRemove(product: Product): void;
  onScroll(event: Event): void;
  onScrollClick(): void;
}

const comparison = (screen: Comparison) => {
  const { products, groups, priceMessage, retry, onScroll, onScrollClick } = screen;
  // Columns are keyed by product id, so that after a removal each remaining product keeps its own
  // column and button elements. The line about missing differences also asks for at least one
  // group: some() is false for an empty list, and the line would otherwise show during loading.
  return html`
    <div class="content" @scroll=${onScroll}>
      <header>
        <p><b>${__('Stai confrontando')}</b> ${__('%s prodotti', products.length)}</p>
        ${products.map(picture)} ${priceMessage}
      </header>
      <table style="--columns: ${products.length}">
        <thead>
          <tr>
            ${repeat(
              products,
              product => product.id,
              product => productHead(product, screen),
            )}
          </tr>
        </thead>
        ${groups.map(group => featureGroup(group, products.length))}
      </table>
      ${when(
        groups.length > 0 && !groups.some(({ differs }) => differs),
        () => html`<p class="no-differences">${__('Questi prodotti non hanno differenze.')}</p>`,
      )}
      ${retry}
    </div>
    ${when(
      products.length > 2,
      () => html`
        <button class="more" @click=${onScrollClick}>
          ${__('Scorri altri')} <i class="icon-arrow-right"></i>
        </button>`,
    )}`;
};

const picture = (product: Product) => html`<img src=${product.getProductImage()} alt="">`;

const productHead = (product: Product, { getButtons, onRemove }: Comparison) => html`
  <th scope="col">
    ${picture(product)}
    <p class="title">${product.get('title')}</p>
    <div class="prices">${priceLines(product)}</div>
    <div class="actions">
      ${getButtons(product)}
      <button class="tool-button" aria-label=${__('Rimuovi dal confronto')} @click=${() => onRemove(product)}>
        <i class="icon-trash"></i>
      </button>
    </div>
  </th>`;

/**
 * Groups and rows without differences stay in the table and merely lack the class "differs", so
 * hiding them needs no new render. A missing or empty value shows as a dash, which keeps the
 * columns aligned.
 */
const featureGroup = ({ name, features, differs }: ComparedGroup, columnsCount: number) => html`
  <tbody class=${differs ? 'differs' : ''}>
    <tr class="group">
      <th colspan=${columnsCount} scope="rowgroup"><span>${__(name)}</span></th>
    </tr>
    ${features.map(
      feature => html`
        <tr class=${feature.differs ? 'differs' : ''}>
          ${feature.values.map(
            value => html`<td><small>${__(feature.name)}</small> ${value ? __(value) : '-'}</td>`,
          )}
        </tr>`,
    )}
  </tbody>`;

/** The chosen products side by side. */
export class ComparePage extends PageView {
  private comparedProducts = context.collections.comparedProducts;
  /**
   * The initialisers run from top to bottom: this one needs comparedProducts, and barColor below
   * needs this one.
   */
  private products = this.comparedProducts.map(product => Product.from(product));
  protected barColor = this.products[0]?.getMainCategoryId() ?? 'C0';
  /**
   * Stays false after a failed load, so the features remain hidden until a retry succeeds for all
   * products.
   */
  private isLoaded = false;

  constructor(place: Place) {
    super(place);
    const bar = createPageBar(this, {
      layout: place.layout,
      addClass: 'category-bar',
      center: __('Confronto'),
      right: html`
        <button class="differences-switch" role="switch" aria-checked="false">
          ${__('Solo differenze')} <span></span>
        </button>`,
    });
    const priceMessage = new PriceMessageView({ state: this.state, origin: 'COMPARE-PAGE' });
    this.addSubView('navigationBar', bar);
    this.addSubView('priceMessage', priceMessage.render());
    this.listenTo(bar, 'rightClick', this.onDifferencesClick);
    for (const product of this.products) {
      // The column heads fill up as each product arrives, without waiting for the slowest one.
      this.listenTo(product, 'change', this.render);
      this.addSubView(`heart-${product.id}`, new ButtonWishlistView({ model: product }).render());
      this.addSubView(`cart-${product.id}`, createCartButton(product).render());
    }
    this.load();
  }

  addClass() {
    return 'compare-page';
  }

  onRender() {
    const { products } = this;
    const priceMessage = this.getSubView<PriceMessageView>('priceMessage')!.el;
    // The message is about crossed-out prices, so it hides when no product has one.
    priceMessage.hidden = !products.some(product => product.get('crossedOutPrice'));
    const screen = comparison({
      products,
      groups: this.isLoaded ? mergeClassifications(products) : [],
      priceMessage,
      retry: this.getSubView<BaseView>('retry')?.el,
      // The names must match those given in the constructor. The list of products can only shrink,
      // so each product shown has its two buttons.
      getButtons: ({ id }) =>
        [`heart-${id}`, `cart-${id}`].map(name => this.getSubView<BaseView>(name)!.el),
      onRemove: product => this.removeProduct(product),
      onScroll: event => this.onScroll(event.currentTarget as HTMLElement),
      onScrollClick: () => this.onScrollClick(),
    });
    this.renderTemplate(screen);
  }

  /** Hides what is the same for all, or shows it again. */
  onDifferencesClick() {
    // toggle() returns the new state: true on the first click, which sets aria-checked to "true".
    const isOn = this.el.classList.toggle('only-differences');
    const bar = this.getSubView('navigationBar')!;
    bar.el.querySelector('.differences-switch')!.ariaChecked = String(isOn);
  }

  /** Leads to the products that don't fit on the screen. */
  onScrollClick() {
    const content = this.el.querySelector('.content')!;
    // scrollWidth is more than can be scrolled; the browser stops at the right end.
    content.scrollTo({ left: content.scrollWidth, behavior: 'smooth' });
    this.el.classList.add('scrolled');
  }

  private async load() {
    // Waits for all products, so one failure doesn't cut the others short. A product that is gone
    // leaves the comparison and doesn't count as a failure.
    const outcomes = await Promise.all(
      this.products.map(async product => {
        const outcome = await loadProduct(product, `product:${product.id}`);
        if (outcome === 'gone') this.removeProduct(product);
        return outcome;
      }),
    );
    // The element of an earlier attempt has to go first, or it would still show after a retry that
    // succeeds.
    this.removeSubView('retry');
    if (outcomes.includes('failed')) {
      this.addSubView('retry', createRetry(() => this.load()).render());
    } else this.isLoaded = true;
    this.render();
  }

  /** One product alone can't be compared. */
  private removeProduct(product: Product) {
    this.comparedProducts.remove(product);
    // Makes a new array instead of changing the old one, leaving a loop that still runs over that
    // one undisturbed.
    this.products = this.products.filter(other => other !== product);
    if (this.products.length < ComparedProducts.MIN_PRODUCTS_NUMBER) this.viewstack.popView(this);
    else this.render();
  }

  /** The heads of the columns give way to the features, but tell which product is which. */
  private onScroll(content: HTMLElement) {
    // Depends on the template's order: the header first, then the table.
    const [header, table] = content.children as HTMLCollectionOf<HTMLElement>;
    const way = table!.querySelector('th')!.offsetHeight - LOW_HEAD;
    // Progress is 0 until the header has scrolled out of view and 1 once the head is down to its
    // low height. With a head of 316 pixels the way is 200; with a header of 100 and a scrollTop
    // of 200 this gives (200 - 100) / 200 = 0.5.
    const progress = (content.scrollTop - header!.offsetHeight) / way;
    table!.style.setProperty('--shrink', String(Math.min(Math.max(progress, 0), 1)));
  }
}

function createCartButton(model: Product) {
  return new ButtonCartView({
    model,
    type: 'big',
    icon: 'nvt-icon-tool-cart',
    analyticsScreenName: 'productsCompare',
  });
}
