import { html, nothing } from 'lit-html';
import { __, LookupField, type Model } from '#framework';
import './CustomLookupField.css';

/** A filter with a list of values. It tells how many of them are chosen. */
export class CustomLookupField extends LookupField {
  addClass() {
    return 'facet-field';
  }

  protected valueTemplate(models: Model[]) {
    return models.length > 0
      ? html`${__('Filtri attivi')} <b>${models.length}</b>`
      : html`${nothing}`;
  }
}
