/*
 * Fills a detail page with the product's description, which passes through `serverMarkup` before
 * it is drawn. Without a description `getContent` gives undefined, and the base class writes its
 * own notice instead.
 */
import { html } from 'lit-html';
import { __ } from '#framework';
import { serverMarkup } from '#shell';
import { ProductDetailPage, type ProductDetailPageOptions } from './ProductDetailPage';
import '../../../shell/views/pages/serverTexts.css';

/** What the maker and the shop say about the product. */
export class DescriptionPage extends ProductDetailPage {
  constructor(options: ProductDetailPageOptions) {
    super(options, __('Descrizione'));
  }

  addClass() {
    return 'description-page';
  }

  protected getContent() {
    const { description } = this.model.attributes;
    return description
      ? html`<div class="server-text">${serverMarkup(description)}</div>`
      : undefined;
  }
}
