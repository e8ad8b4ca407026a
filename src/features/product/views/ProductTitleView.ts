/*
 * Shows the product's title, preceded by a button for augmented reality when the model offers it.
 * A tap picks the 3D model for the platform and loads the code that opens it.
 */
import { html, nothing } from 'lit-html';
import { __, guardTaps } from '#framework';
import { loadCode } from '#shell';
import { ProductSectionView } from './ProductSectionView';
import './ProductTitleView.css';

/** The name of the product, and the way to see it in one's own room. */
export class ProductTitleView extends ProductSectionView {
  /**
   * Kept in a field so that all renders share one guard; a new one per render would forget the
   * previous tap.
   */
  private onARClick = guardTaps(() => this.openARPage());

  addClass() {
    return 'product-title';
  }

  onRender() {
    const { model, onARClick } = this;
    const arButton = html`
      <button class="ar-button" @click=${onARClick}>
        <i class="icon-augmented-reality"></i> ${__('Guardalo nella tua stanza')}
      </button>`;
    this.renderTemplate(html`${model.hasAR() ? arButton : nothing} <h1>${model.get('title')}</h1>`);
  }

  private async openARPage() {
    const { model, isAndroid } = this;
    // Android takes the arcore address, other platforms the arkit one. Without an address the code
    // isn't even loaded, and the tap does nothing.
    const modelUrl = model.get(isAndroid ? 'arcore' : 'arkit');
    const engagement = modelUrl && (await loadCode(() => import('../../engagement')));
    if (engagement) engagement.openARPage({ text: model.get('title'), product: model, modelUrl });
  }
}
