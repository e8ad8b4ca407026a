/*
 * Renders one saved card and carries out its two actions, deleting it and making it the favourite.
 * Both send the change to the server with the handlers that ask supplies, and the card changes
 * here once the server has agreed. onRender also puts the card's logo, expiry and favourite state
 * on the element as classes.
 */
import { html, render } from 'lit-html';
import type { CartPaymentMethod } from '../../cart/models/CartPaymentMethods';
import { __, ask, ListItemView, type ListItemViewOptions } from '../../framework';
import { askFirst, whileBusy } from '../../shell';
import { expiration, expiredBadge, getLogoClass } from './paymentMethod';
import '../../profile/views/favouriteCard.css';
import './PaymentMethodsListItemView.css';

const savedCard = (view: PaymentMethodsListItemView) => {
  const card = view.model;
  const name = card.getName();
  return html`
    <article>
      <i class="payment-logo"></i>
      <p>
        <b>${name}</b>
        <span>${card.get('owner')}</span>
        ${expiration(card)} ${expiredBadge(card)}
      </p>
      <footer class="tools">
        <button class="favourite" aria-pressed=${card.isDefault()} @click=${() => view.toggleFavourite()}>
          <i class="icon-star"></i> ${card.isDefault() ? __('Carta preferita') : __('Imposta preferita')}
        </button>
        <button aria-label=${`${__('Elimina')} ${name}`} @click=${() => view.askToDelete()}>
          <i class="icon-trash"></i>
        </button>
      </footer>
    </article>`;
};

/** A saved card, which can be made the favourite one and deleted. */
export class PaymentMethodsListItemView extends ListItemView<CartPaymentMethod> {
  declare model: CartPaymentMethod;

  /**
   * The logo class now on the element. onRender removes it before adding the next, or a changed
   * card would carry two logos.
   */
  private logo = 'unknown-logo';

  constructor(options: ListItemViewOptions<CartPaymentMethod>) {
    super(options);
    this.debounce('askToDelete');
    this.debounce('toggleFavourite');
  }

  onRender() {
    const { model, el } = this;
    el.classList.remove(this.logo);
    this.logo = getLogoClass(model);
    el.classList.add(this.logo);
    el.classList.toggle('expired', model.isExpired());
    el.classList.toggle('default', model.isDefault());
    render(savedCard(this), el);
  }

  async askToDelete() {
    const { model } = this;
    const isConfirmed = await askFirst({
      title: __('Eliminare la carta di credito?'),
      message: __('Sicuro di voler eliminare la carta di credito salvata?'),
    });
    // With wait the card stays in its collection until the server has confirmed, so a failed
    // deletion leaves it there.
    if (isConfirmed) whileBusy(ask(handlers => model.destroy({ wait: true, ...handlers })));
  }

  /** The server knows one favourite at most. */
  async toggleFavourite() {
    const { model } = this;
    const defaultPayment = !model.isDefault();
    const others = this.parent!.collection.without(model);
    const saving = ask(handlers => model.save({ defaultPayment }, { wait: true, ...handlers }));
    // Taking the star away changes no other card, so that case ends here, as does a failed save.
    // Otherwise the others are marked locally, without a save: with A as favourite and B chosen, B
    // is saved as true and A is set to false.
    if (!(await whileBusy(saving)) || !defaultPayment) return;
    for (const other of others) other.set({ defaultPayment: false });
  }
}
