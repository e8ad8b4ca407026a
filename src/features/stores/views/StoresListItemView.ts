/*
 * Draws one row of the store list. On each render the view hands its model and the current search
 * text to a template function, which marks that text in the name and the address and leaves the
 * clicks to two callbacks. One goes back through the view, which announces the store and then
 * opens its page; the other passes the geo point straight to the native map.
 */
import { html } from 'lit-html';
import { __, context, ListItemView, type ListItemViewOptions, toPlainLetters } from '#framework';
import { openNativeMap } from '#shell';
import { openStoreDetailPage } from '../controllers/stores';
import type { Store, StoreFeature } from '../models/Store';
import './StoresListItemView.css';

interface StoreCell {
  store: Store;
  /** What the shopper has typed: it is marked in the name and the address. */
  searched: string;
  onOpen(): void;
  onShowRoute(): void;
}

const storeCell = ({ store, searched, onOpen, onShowRoute }: StoreCell) => {
  const { nameForWeb, address = {} } = store.attributes;
  const { postalCode, town, district } = address;
  // Missing parts drop out before the join, so a store without postal code and district ends in
  // its town, with no stray commas.
  const place = [store.getStreet(), postalCode, town, district].filter(Boolean).join(', ');
  const distance = store.describeDistance();
  return html`
    <header>
      <i class="nvt-icon-heart-active" role="img" aria-label=${__('Preferito')} ?hidden=${!store.isFavourite()}></i>
      <h2>${underline(nameForWeb!, searched)}</h2>
      <p class="distance" ?hidden=${!distance}><i class="nvt-icon-locator"></i> ${distance}</p>
    </header>
    <p class="address">${underline(place, searched)}</p>
    <p class="phones">${store.describePhones()}</p>
    <ul class="services">
      ${listServices(store).map(({ icon, name }) => html`<li><i class=${icon}></i> ${name}</li>`)}
    </ul>
    <footer>
      <button class="js-store-list-info" @click=${onOpen}>${__('Dettagli negozio')}</button>
      <button class="js-store-list-item-calc-route-button" @click=${onShowRoute}>
        ${__('Calcola percorso')}
      </button>
    </footer>`;
};

/** Marks the first place where a text holds another one as a whole. */
const underline = (text: string, part: string) => {
  // An empty search would be found at 0 and leave an empty mark, hence the -1. The comparison uses
  // plain letters, the cuts use the original text: "roma" in "Roma EUR" gives start 0 and end 4,
  // so "Roma" keeps its capital.
  const start = part ? toPlainLetters(text).indexOf(toPlainLetters(part)) : -1;
  if (start < 0) return text;
  const end = start + part.length;
  const match = html`<u class="searched-words">${text.slice(start, end)}</u>`;
  return [text.slice(0, start), match, text.slice(end)];
};

const services: Partial<Record<StoreFeature, { icon: string; name: string }>> = {
  StorePayment: { icon: 'nvt-icon-tool-cart', name: 'Clicca e Ritira' },
  ZelvaroClub: { icon: 'icon-zelvaro', name: 'Zelvaro Club' },
};

/** A store in the list. Triggers "storeSelected" (store) when its page opens. */
export class StoresListItemView extends ListItemView<Store> {
  constructor(options: ListItemViewOptions<Store>) {
    super(options);
    this.debounce('onShowStoreDetail');
  }

  onRender() {
    const cell = storeCell({
      store: this.model,
      searched: context.collections.storesFiltered.searched,
      onOpen: () => this.onShowStoreDetail(),
      onShowRoute: () => openNativeMap(this.model.get('geoPoint')),
    });
    this.renderTemplate(cell);
    // The class sits on the row's own element, outside the template, so rendering the cell alone
    // would not update it.
    this.el.classList.toggle('favourite', this.model.isFavourite());
  }

  onShowStoreDetail() {
    this.trigger('storeSelected', this.model);
    openStoreDetailPage(this.model, this.state);
  }
}

/** Each once, in the order of the server. */
function listServices(store: Store) {
  // A store without features gives an empty Set and so an empty list.
  const keys = new Set(store.get('features')?.map(({ key }) => key));
  // A key that has no entry in services adds nothing.
  return [...keys].flatMap(key => services[key] ?? []);
}
