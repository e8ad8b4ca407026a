/*
 * Draws one service of a cart line, either as an offer with a button or stepper, or as a note of
 * what was taken. It never changes the quantity itself: a click triggers "edit" with the wanted
 * number, or "open" from the note. The row is drawn again once the model changes.
 */
import { html, nothing } from 'lit-html';
import { __, BaseView, type BaseViewOptions, money } from '../../framework';
import { toPlainText } from '../../shell';
import type { CartEntryService } from '../models/CartEntryServices';
import { keepFocus } from './keepFocus';
import { stepper } from './stepper';
import './CartEntryServicesItemView.css';

interface CartEntryServicesItemViewOptions extends BaseViewOptions<CartEntryService> {
  model: CartEntryService;
  /** Offers the service with a stepper. Otherwise it only says what was taken. */
  editable: boolean;
}

const serviceRow = (row: CartEntryServicesItemView) => {
  const { model, isOpen } = row;
  const { editable } = row.options;
  const { title, name, description } = model.attributes;
  return html`
    <div class="name">
      ${title || name}
      <button
        class="details"
        aria-expanded=${isOpen}
        aria-label=${editable ? nothing : __('Dettagli')}
        ?hidden=${!description}
        @click=${row.onServiceInfoClick}
      >
        ${editable ? __('Dettagli') : nothing}
        <i class=${isOpen ? 'icon-close' : 'icon-question'}></i>
      </button>
    </div>
    <p class="description" ?hidden=${!isOpen}>${toPlainText(description)}</p>
    ${editable ? choice(row) : takenQuantity(row)}
    <p class="price">${row.writePrice()}</p>`;
};

const takenQuantity = ({ model, onQuantityClick }: CartEntryServicesItemView) => html`
  <p class="quantity">
    ${model.get('quantity')} ${__('Quantità')}
    <button ?hidden=${model.isMandatory()} @click=${onQuantityClick}>${__('MODIFICA')}</button>
  </p>`;

/**
 * A mandatory service can't be changed, whatever its quantity. At 0 there is only the button to
 * add it. The stepper therefore starts above 0 and may always subtract: from 1 it asks for 0,
 * which brings the button back once the model has it.
 */
const choice = (row: CartEntryServicesItemView) => {
  const quantity = row.model.get('quantity');
  if (row.model.isMandatory()) return html`<p class="included">${__('AGGIUNTO')}</p>`;
  if (quantity === 0) {
    return html`
      <button class="add" ?disabled=${!row.canAdd()} @click=${row.onAdd}>${__('AGGIUNGI')}</button>`;
  }
  return stepper({
    label: __('Quantità'),
    quantity,
    canSubtract: true,
    canAdd: row.canAdd(),
    onSubtract: () => row.onSubtract(),
    onAdd: () => row.onAdd(),
  });
};

/** A service of a line. Triggers "edit" with itself and how many of it the shopper wants. */
export class CartEntryServicesItemView extends BaseView<CartEntryService> {
  declare options: CartEntryServicesItemViewOptions;
  declare model: CartEntryService;

  /** Whether it is described in full. */
  isOpen = false;

  constructor(options: CartEntryServicesItemViewOptions) {
    super(options);
    // This covers the model only. `isOpen` belongs to the view, so its handler has to render by
    // itself.
    this.listenTo(this.model, 'change', this.render);
    this.debounce('onAdd');
    this.debounce('onSubtract');
  }

  addClass() {
    return 'cart-entry-service';
  }

  onRender() {
    keepFocus(this.el, () => this.renderTemplate(serviceRow(this)));
  }

  canAdd() {
    // With 3 available, a quantity of 2 can grow and one of 3 can't. If the available quantity is
    // missing it counts as 0, and nothing can be added.
    return this.model.get('quantity') < (this.model.get('availableQuantity') ?? 0);
  }

  writePrice() {
    const price = this.model.price?.getSellingPrice();
    // Without a price the comparison is with undefined, which is false, so the service is shown as
    // free, just as at 0.
    return price > 0 ? money(price) : __('Gratuito');
  }

  onAdd() {
    // Counts from the model, so two calls before it changes ask for the same number: at 2, both
    // ask for 3.
    this.trigger('edit', this, this.model.get('quantity') + 1);
  }

  onSubtract() {
    this.trigger('edit', this, this.model.get('quantity') - 1);
  }

  onQuantityClick() {
    this.trigger('open');
  }

  onServiceInfoClick() {
    this.isOpen = !this.isOpen;
    this.render();
  }
}
