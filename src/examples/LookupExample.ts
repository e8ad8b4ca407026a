/*
 * Shows two lookup fields on one page: one for several regions, closed with a button, and one for
 * a single colour, which closes by itself. Both get their choices from collect, which turns a list
 * written as text into models.
 */
import { html } from 'lit-html';
import { Collection, LookupField, Model, PageView } from '#framework';
import type { Example } from './Example';
import './LookupExample.css';
import { StackView } from './StackView';

class Named extends Model {
  toString() {
    return this.id;
  }
}

/**
 * Splits at a comma followed by a space, so 'Bianco, Nero' gives two models with the ids Bianco
 * and Nero. A name can't contain that separator.
 */
const collect = (names: string) => new Collection(names.split(', ').map(id => new Named({ id })));

/**
 * The first two pieces must end with the separator, or the names on either side of the join would
 * merge into one.
 */
const regions =
  'Abruzzo, Basilicata, Calabria, Campania, Emilia-Romagna, Friuli-Venezia Giulia, Lazio, ' +
  'Liguria, Lombardia, Marche, Molise, Piemonte, Puglia, Sardegna, Sicilia, Toscana, ' +
  'Trentino-Alto Adige, Umbria, Valle d’Aosta, Veneto';

class ChoicesPage extends PageView {
  addClass() {
    return 'lookup-example';
  }

  onRender() {
    const manyRegions = new LookupField({
      field: 'regions',
      label: 'Regioni',
      collection: collect(regions),
      searchPlaceholder: 'Cerca una regione',
      searchCancelText: 'Annulla',
      lookupNavigationBarRight: 'Fatto',
    });
    // Nothing else here closes the lookup's page on this button. The page comes with the event and
    // is popped from its own stack.
    manyRegions.on('rightClick', (_event, page: PageView) => {
      page.viewstack.popView(page, { animated: true });
    });
    const oneColour = new LookupField({
      field: 'colour',
      label: 'Colore',
      selectField: 'chosen',
      multiselect: false,
      autoClose: true,
      collection: collect('Bianco, Nero, Grigio siderale'),
    });
    for (const field of [manyRegions, oneColour]) {
      this.addSubView(field.options.field, field.render());
    }
    this.renderTemplate(html`${manyRegions.el}${oneColour.el}`);
  }
}

export const lookupExample: Example = {
  title: 'LookupField',
  create: () => new StackView(state => new ChoicesPage({ state, animated: false })),
};
