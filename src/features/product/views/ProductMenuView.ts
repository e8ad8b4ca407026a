import { html } from 'lit-html';
import { __ } from '#framework';
import { type DetailKey, detailKeys, details } from './details';
import { ProductSectionView } from './ProductSectionView';
import './ProductMenuView.css';

const menuRow = (key: DetailKey, onOpen: () => void) => {
  const { icon, title, menuTitle = title } = details[key];
  return html`
    <button @click=${onOpen}>
      <i class=${icon}></i> ${__(menuTitle)} <i class="icon-arrow-right"></i>
    </button>`;
};

/** A row for each page about a side of the product. */
export class ProductMenuView extends ProductSectionView {
  /** The maker's presentation may be found late: its row would push away what the shopper taps. */
  private hasPresentation = false;

  addClass() {
    return 'product-menu';
  }

  onRender() {
    const isInSight = this.rendered && this.el.getBoundingClientRect().top < window.innerHeight;
    if (!isInSight) this.hasPresentation = details['info-product'].isOffered(this.model);
    const keys = detailKeys.filter(key => this.isOffered(key));
    this.renderTemplate(keys.map(key => menuRow(key, () => this.trigger('detail', key))));
  }

  /** Where the energy label is missing, its row opens the maker's document. */
  private isOffered(key: DetailKey) {
    const { model } = this;
    if (key === 'info-product') return this.hasPresentation;
    const hasDocument = key === 'energy-efficiency' && Boolean(model.get('energyLabels')?.length);
    return hasDocument || details[key].isOffered(model);
  }
}
