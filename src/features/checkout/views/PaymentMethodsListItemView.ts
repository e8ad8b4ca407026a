/*
 * Renders one saved card as a list row, with buttons to make it the favourite and to delete it.
 * Both actions go to the server through the card's model, with the app covered while they run.
 * Making a card the favourite also clears the mark on its neighbours in the parent list's
 * collection.
 */
import { html } from 'lit-html';
import { __, ask, ListItemView, type ListItemViewOptions } from '#framework';
import { askFirst, whileBusy } from '#shell';
import type { CartPaymentMethod } from '../../cart/models/CartPaymentMethods';
import { expiration, expiredBadge, getLogoClass } from './paymentMethod';
import '../../profile/views/favouriteCard.css';
import './PaymentMethodsListItemView.css';

interface SavedCard {
  card: CartPaymentMethod;
  onToggleFavourite(): void;
  onDelete(): void;
}

const savedCard = ({ card, onToggleFavourite, onDelete }: SavedCard) => html`
  <article>
    <i class="payment-logo"></i>
    <p>
      <b>${card.getName()}</b>
      <span>${card.get('owner')}</span>
      ${expiration(card)} ${expiredBadge(card)}
    </p>
    <footer class="tools">
      <button class="favourite" aria-pressed=${card.isDefault()} @click=${onToggleFavourite}>
        <i class="icon-star"></i> ${card.isDefault() ? __('Carta preferita') : __('Imposta preferita')}
      </button>
      <button aria-label=${`${__('Elimina')} ${card.getName()}`} @click=${onDelete}>
        <i class="icon-trash"></i>
      </button>
    </footer>
  </article>`;

/** A saved card, which can be made the favourite one and deleted. */
export class PaymentMethodsListItemView extends ListItemView<CartPaymentMethod> {
  declare model: CartPaymentMethod;

  /**
   * Remembers the logo class set last, so that the next render can take exactly that one off
   * again.
   */
  private logo = 'unknown-logo';

  constructor(options: ListItemViewOptions<CartPaymentMethod>) {
    super(options);
    this.debounce('askToDelete');
    this.debounce('toggleFavourite');
  }

  onRender() {
    const { model, el } = this;
    // The row's element outlives a render, so the old logo has to go first; otherwise two logo
    // classes would pile up when the card changes.
    el.classList.remove(this.logo);
    this.logo = getLogoClass(model);
    el.classList.add(this.logo);
    el.classList.toggle('expired', model.isExpired());
    el.classList.toggle('default', model.isDefault());
    const card = savedCard({
      card: model,
      onToggleFavourite: () => this.toggleFavourite(),
      onDelete: () => this.askToDelete(),
    });
    this.renderTemplate(card);
  }

  async askToDelete() {
    const { model } = this;
    const isConfirmed = await askFirst({
      title: __('Eliminare la carta di credito?'),
      message: __('Sicuro di voler eliminare la carta di credito salvata?'),
    });
    // With wait, the card leaves its collection only after the server has agreed, so a failed
    // deletion keeps the row.
    if (isConfirmed) whileBusy(ask(handlers => model.destroy({ wait: true, ...handlers })));
  }

  /** The server knows one favourite at most. */
  async toggleFavourite() {
    const { model } = this;
    const defaultPayment = !model.isDefault();
    const others = this.parent!.collection.without(model);
    // Waits for the server before the mark changes on this card.
    const saving = ask(handlers => model.save({ defaultPayment }, { wait: true, ...handlers }));
    // Stops when saving didn't succeed, or when the mark was only taken away. With A as favourite,
    // choosing B saves B and then clears A here; tapping B again saves B as false and leaves A
    // alone.
    if (!(await whileBusy(saving)) || !defaultPayment) return;
    for (const other of others) other.set({ defaultPayment: false });
  }
}
