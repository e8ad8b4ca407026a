import { html } from 'lit-html';
import type { Product } from '../../catalogue/models/Product';
import { listReferencePrices } from '../../catalogue/models/referencePrices';

/** What a price is compared with, where the server says what that is. */
export const referencePrices = ({ attributes }: Product) =>
  listReferencePrices(attributes).map(
    ([price, discount]) => html`<p class="reference-price">${price} <b>${discount}</b></p>`,
  );
