/*
 * Shows a bar above the current page while products are being compared, and leads on to the
 * comparison itself. The shared collection of compared products is the only source of its state:
 * changes to it, to the active tab or to a view stack draw the bar again. Each drawing also sets
 * the bar's height above the page's footer, a class on the tabs and the app-wide events, so these
 * follow from the same moment.
 */
import { html, nothing } from 'lit-html';
import { __, AppView, context, PageView, pubsub } from '#framework';
import { loadCode } from '#shell';
import { ComparedProducts } from '../models/ComparedProducts';
import './AppCompareBarView.css';

declare module '../../../framework/context' {
  interface Context {
    /** There once a product has been compared. */
    compareBar?: AppCompareBarView;
  }
}

declare module '../../../framework/pubsub' {
  interface AppEvents {
    /** There are products in the comparison, or none any more. */
    'global-compare:on': [];
    'global-compare:off': [];
  }
}

const tabsWithProducts = ['home', 'search'];
/** Elsewhere only these have room for the bar: cart and checkout need the place. */
const pagesWithProducts = ['product', 'productList', 'productsSearch'];

interface CompareBar {
  text: string;
  onOpen(): void;
  onClose(): void;
}

const compareBar = ({ text, onOpen, onClose }: CompareBar) => html`
  <button class="message" @click=${onOpen}><i class="nvt-icon-compare"></i> ${text}</button>
  <button class="close" aria-label=${__('Chiudi comparazione')} @click=${onClose}>
    <i class="nvt-icon-delete2"></i>
  </button>`;

/**
 * Counts the compared products and opens the comparison. Triggers "compare:open", and "compare:off"
 * when the shopper wants to compare no longer.
 */
export class AppCompareBarView extends AppView {
  private products = context.collections.comparedProducts;

  constructor() {
    super();
    const { tabs, states } = context;
    this.listenTo(this.products, 'update reset', this.render);
    this.listenTo(tabs, 'navigate', this.render);
    // Only the states that exist by now are listened to, so the bar has to be created after them.
    for (const state of Object.values(states)) {
      this.listenTo(state.get('viewstack')!, 'pushed popped clear', this.render);
    }
    // Keeps a quick double tap from opening the comparison twice.
    this.debounce('onOpen');
  }

  addClass() {
    return 'compare-bar';
  }

  isComparing() {
    return this.products.length > 0;
  }

  onRender() {
    const { length } = this.products;
    const page = this.getPage();
    const isVisible = this.isComparing() && this.isWelcomeOn(page);
    const bar = compareBar({
      text: length === 1 ? __('Seleziona ancora 1 prodotto') : __('Confronta %s prodotti', length),
      onOpen: () => this.onOpen(),
      onClose: () => this.onClose(),
    });
    this.renderTemplate(isVisible ? bar : nothing);
    // A footer of 100 pixels gives "0 -100px"; without a page the bar stays at the bottom.
    this.el.style.translate = `0 -${page?.getFooterHeight() ?? 0}px`;
    context.tabs.el.classList.toggle('comparing', isVisible);
    // Tells whether there is a comparison, not whether the bar shows: in the cart it is hidden and
    // the event is still "on". It is sent at every drawing, so listeners must bear repeats.
    pubsub.trigger(this.isComparing() ? 'global-compare:on' : 'global-compare:off');
  }

  async onOpen() {
    const { MIN_PRODUCTS_NUMBER } = ComparedProducts;
    if (this.products.length < MIN_PRODUCTS_NUMBER) {
      const text = __('Seleziona almeno %s prodotti da confrontare', MIN_PRODUCTS_NUMBER);
      pubsub.trigger('error', text);
      return;
    }
    const code = await loadCode(() => import('./CompareModalView'));
    // The code of the view is loaded on demand; without it nothing opens and no event is sent.
    if (!code) return;
    this.trigger('compare:open');
    context.viewstack.pushView(new code.CompareModalView(), { animated: true });
  }

  onClose() {
    // The reset makes the bar draw itself again, which empties it and sends "global-compare:off".
    this.products.reset();
    this.trigger('compare:off');
  }

  private getPage() {
    const page = context.tabs.getActiveState()?.get('viewstack')?.getView();
    return page instanceof PageView ? page : undefined;
  }

  /**
   * Either condition is enough: a product page is welcome in the user tab too, while other pages
   * there are not.
   */
  private isWelcomeOn(page?: PageView) {
    return (
      tabsWithProducts.includes(context.tabs.getActiveTabName()) ||
      pagesWithProducts.includes(page?.listName ?? '')
    );
  }
}
