/*
 * Draws one store as a row with its name, distance, address, phones and availability. The
 * flagExpert attribute decides whether the row offers the collection, both in the template and in
 * the class set on the element. The button for choosing has no handler here, so its tap travels up
 * to the row, while the question mark stops its own tap and shows an explanation.
 */
import { html, nothing } from 'lit-html';
import { __, ListItemView, pubsub } from '#framework';
import type { Store } from '../../stores/models/Store';
import './DeliveryStoresListItemView.css';

const storeRow = (store: Store, onExplain: (event: Event) => void) => {
  const { nameForWeb, address = {}, flagExpert } = store.attributes;
  // Missing parts are dropped before joining: a street without a number, a postal code and a town
  // give three parts with two commas. A store whose address is undefined gives an empty line.
  const { streetName, streetNumber, postalCode, town } = address;
  const distance = store.describeDistance();
  return html`
    <header>
      ${
        store.isFavourite()
          ? html`<i class="nvt-icon-heart-active" role="img" aria-label=${__('Preferito')}></i>`
          : nothing
      }
      <h2>${nameForWeb}</h2>
      ${distance && html`<p class="distance"><i class="nvt-icon-locator"></i> ${distance}</p>`}
    </header>
    <p class="address">
      ${[streetName, streetNumber, postalCode, town].filter(Boolean).join(', ')}
    </p>
    <p class="phones">${store.describePhones()}</p>
    <footer>
      <i class="nvt-icon-club12"></i>
      ${
        flagExpert
          ? html`
            <span>${__('Disponibile')}</span>
            <button class="explain" aria-label=${__('Che cosa significa?')} @click=${onExplain}>?</button>
            <button class="choose">${__('Ritira qui')}</button>`
          : html`<span>${__('Non disponibile')}</span>`
      }
    </footer>`;
};

/** A store in the list of those where something can be collected. */
export class DeliveryStoresListItemView extends ListItemView<Store> {
  onRender() {
    const { model: store, el } = this;
    // A row can be without a store; Boolean then turns undefined into false, so both classes go
    // and the row is left blank.
    el.classList.toggle('store-available', Boolean(store?.get('flagExpert')));
    el.classList.toggle('favourite', Boolean(store?.isFavourite()));
    this.renderTemplate(store ? storeRow(store, explainAvailability) : nothing);
  }
}

/** The tap is none on the row, which would choose the store. */
function explainAvailability(event: Event) {
  event.stopPropagation();
  // The Italian sentence is itself what the translation is looked up by, so changing it here can
  // lose its translations.
  const text =
    "Concludi l'ordine e noi di Zelvaro ti invieremo una notifica a fronte di un controllo puntuale dell'effettiva presenza del prodotto in uno dei nostri negozi.";
  pubsub.trigger('notify', __(text), { autohide: false, showIcon: true });
}
