/*
 * Builds the rows with the energy class, the documents, the loyalty points and the legal terms of
 * a product. Each render reads the model afresh and hands three callbacks to the templates. They
 * lead different ways: the energy label becomes a 'detail' event for the page, the points become a
 * notice sent through `pubsub`, and a legal link opens a static page. The energy and points rows
 * depend on their data, while the legal line is drawn every time.
 */
import { html, nothing } from 'lit-html';
import { __, env, pubsub } from '#framework';
import { AccessibilityAriaLabelsValuesEnum, openPage, StaticPage } from '#shell';
import type { Product } from '../../catalogue/models/Product';
import { getCategoryLook } from './getCategoryLook';
import { manualRow } from './manualRow';
import { type ProductSectionOptions, ProductSectionView } from './ProductSectionView';
import './ProductInformationView.css';

/** The pages of the CMS about a purchase. */
const legalPages = {
  garanzialegaleconformita: {
    link: 'Garanzia legale di conformità',
    title: 'Garanzia legale di conformità',
  },
  condizionigeneralivendita: {
    link: 'Condizioni generali di vendita',
    title: 'Condizioni generali di vendita',
  },
  resoritiro: { link: 'Reso e recesso', title: 'Reso e diritto di recesso' },
};

/**
 * Derived from the table, so a new entry there gets its button and is accepted by `onInfoAction`
 * without further changes.
 */
type LegalPage = keyof typeof legalPages;

interface Information {
  product: Product;
  onOpenEnergyLabel(): void;
  onExplainPoints(): void;
  onOpenLegalPage(key: LegalPage): void;
}

const information = (screen: Information) => {
  const { product, onOpenEnergyLabel, onExplainPoints, onOpenLegalPage } = screen;
  // A product with 0 points is treated like one without the value: its points row is left out.
  const { loyaltyPoints, manuals, productFiches } = product.attributes;
  // The first icon stands for the product. An empty list gives undefined, which drops the row.
  const energyIcon = product.energyIconImages.getZoom()[0]?.get('url');
  return html`
    ${energyIcon ? energyClass(energyIcon, onOpenEnergyLabel) : nothing}
    ${manualRow(__('Scheda informativa del prodotto'), productFiches)}
    ${manualRow(__('Scarica il manuale del prodotto'), manuals)}
    ${loyaltyPoints ? pointsRow(loyaltyPoints, onExplainPoints) : nothing}
    ${legalLine(onOpenLegalPage)}`;
};

const energyClass = (icon: string, onOpen: () => void) => html`
  <button
    class="row"
    aria-label=${AccessibilityAriaLabelsValuesEnum.ENERGY_ICON}
    @click=${onOpen}
  >
    <i class="nvt-icon-energy-efficiency"></i>
    <span>${__('Classe')}</span>
    <img src=${icon} alt="">
  </button>`;

/**
 * The text is built once for the label and the visible row: 120 gives "120 Punti" in both. The
 * label replaces the button's content for screen readers, so the hint at the end is not read out.
 */
const pointsRow = (count: number, onExplain: () => void) => {
  const points = `${count} ${__('Punti')}`;
  return html`
    <button
      class="row"
      aria-label=${`${__('Questo prodotto vale')} ${points}`}
      @click=${onExplain}
    >
      <i class="icon-zelvaro"></i>
      <span>${__('Questo prodotto vale')}: <b>${points}</b></span>
      <span class="hint">${__('Info punti')}</span>
    </button>`;
};

/**
 * The buttons follow the order of `legalPages`. `Object.entries` types its keys as plain strings,
 * hence the cast.
 */
const legalLine = (onOpen: (key: LegalPage) => void) => html`
  <p class="legal">
    ${__('Eco - Contributo RAEE Incluso')} • ${__('Prezzi iva inclusa')}
    ${Object.entries(legalPages).map(
      ([key, { link }]) => html`
        • <button @click=${() => onOpen(key as LegalPage)}>${__(link)}</button>`,
    )}
  </p>`;

/** Energy class, documents, points and terms. */
export class ProductInformationView extends ProductSectionView {
  constructor(options: ProductSectionOptions) {
    super(options);
    // Both methods are called through arrows in `onRender`, so a tap reaches them by name on the
    // view at that moment.
    this.debounce('onClickPointRow');
    this.debounce('onInfoAction');
  }

  addClass() {
    return 'product-information';
  }

  onRender() {
    const content = information({
      product: this.model,
      // `ProductPage` listens for this event on its sections and takes the key as the detail to
      // open.
      onOpenEnergyLabel: () => this.trigger('detail', 'energy-efficiency'),
      onExplainPoints: () => this.onClickPointRow(),
      onOpenLegalPage: key => this.onInfoAction(key),
    });
    this.renderTemplate(content);
  }

  onClickPointRow() {
    const text = __('Per maggiori informazioni sul programma Zelvaro Club visita il sito');
    // Keeps the host name and drops the scheme and path, for a short notice. `URL` throws unless
    // the setting is an absolute address.
    const { hostname } = new URL(env.WEB_SITE_URL);
    pubsub.trigger('notify', `${text} ${hostname}`, { autohide: false });
  }

  /**
   * The heading can be longer than the link: 'Reso e recesso' opens a page titled 'Reso e diritto
   * di recesso'. The key goes along to tell `StaticPage` which text is meant.
   */
  onInfoAction(key: LegalPage) {
    const { title } = legalPages[key];
    const look = getCategoryLook(this.model);
    openPage(place => new StaticPage({ ...place, ...look, key, title: __(title) }), {
      state: this.state,
    });
  }
}
