/*
 * Lists the product's classifications, each as a heading with its features in rows below.
 */
import { html } from 'lit-html';
import { __ } from '#framework';
import { featureRows } from './featureRows';
import { ProductDetailPage, type ProductDetailPageOptions } from './ProductDetailPage';

/** All facts, in groups. */
export class TechnicalSpecificationsPage extends ProductDetailPage {
  constructor(options: ProductDetailPageOptions) {
    super(options, __('Specifiche tecniche'));
  }

  addClass() {
    return 'technical-specifications-page';
  }

  protected getContent() {
    const groups = this.model.get('classifications');
    // The menu offers this page for any product, so a product without groups can get here; it
    // yields no content rather than an empty template.
    if (!groups?.length) return undefined;
    return html`${groups.map(({ name, features }) => html`<h2>${name}</h2> ${featureRows(features)}`)}`;
  }
}
