import { html } from 'lit-html';
import type { Feature } from '../../catalogue/models/ProductAttributes';
import './featureRows.css';

/** What a product is like: a row for each fact, with its name and its value. */
export const featureRows = (features: Feature[] = []) => html`
  <dl class="feature-rows">
    ${features.map(
      feature => html`
        <div>
          <dt>${feature.name}</dt>
          <dd>${feature.toString()}</dd>
        </div>`,
    )}
  </dl>`;
