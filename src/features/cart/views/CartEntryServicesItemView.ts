/*
 * Draws one service of a cart line as a row and turns its buttons into events. A render packs the
 * model, the mode, the open state and four callbacks into one row object, and the templates pick a
 * stepper, a single button or plain text from it. Taps leave the model as it is: they trigger
 * "edit" or "open", and the row is drawn again once the model itself reports a change.
 */
import { html, nothing } from 'lit-html';
import { __, BaseView, type BaseViewOptions, money } from '#framework';
import { toPlainText } from '#shell';
import type { CartEntryService } from '../models/CartEntryServices';
import { keepFocus } from './keepFocus';
import { stepper } from './stepper';
import './CartEntryServicesItemView.css';

interface CartEntryServicesItemViewOptions extends BaseViewOptions<CartEntryService> {
  model: CartEntryService;
  /** Offers the service with a stepper. Otherwise it only says what was taken. */
  editable: boolean;
}

interface ServiceRow {
  service: CartEntryService;
  isEditable: boolean;
  /** Describes it in full. */
  isOpen: boolean;
  onToggle(): void;
  onAdd(): void;
  onSubtract(): void;
  onEdit(): void;
}

const serviceRow = (row: ServiceRow) => {
  const { service, isEditable, isOpen, onToggle } = row;
  const { title, name, description } = service.attributes;
  // Stays undefined for a service without a price. As undefined > 0 is false, the row then reads
  // "Gratuito", just as it does for a price of 0.
  const price = service.price?.getSellingPrice();
  return html`
    <div class="name">
      ${title || name}
      <button
        class="details"
        aria-expanded=${isOpen}
        aria-label=${isEditable ? nothing : __('Dettagli')}
        ?hidden=${!description}
        @click=${onToggle}
      >
        ${isEditable ? __('Dettagli') : nothing}
        <i class=${isOpen ? 'icon-close' : 'icon-question'}></i>
      </button>
    </div>
    <p class="description" ?hidden=${!isOpen}>${toPlainText(description)}</p>
    ${isEditable ? choice(row) : takenQuantity(row)}
    <p class="price">${price > 0 ? money(price) : __('Gratuito')}</p>`;
};

const takenQuantity = ({ service, onEdit }: ServiceRow) => html`
  <p class="quantity">
    ${service.get('quantity')} ${__('Quantità')}
    <button ?hidden=${service.isMandatory()} @click=${onEdit}>${__('MODIFICA')}</button>
  </p>`;

const choice = ({ service, onAdd, onSubtract }: ServiceRow) => {
  if (service.isMandatory()) return html`<p class="included">${__('AGGIUNTO')}</p>`;
  const quantity = service.get('quantity');
  // A missing availableQuantity counts as 0, so nothing can be added. With 1 taken of 1 available,
  // 1 < 1 is false and adding is off.
  const canAdd = quantity < (service.get('availableQuantity') ?? 0);
  return quantity === 0
    ? html`<button class="add" ?disabled=${!canAdd} @click=${onAdd}>${__('AGGIUNGI')}</button>`
    : stepper({ label: __('Quantità'), quantity, canSubtract: true, canAdd, onSubtract, onAdd });
};

/** A service of a line. Triggers "edit" with itself and how many of it the shopper wants. */
export class CartEntryServicesItemView extends BaseView<CartEntryService> {
  declare options: CartEntryServicesItemViewOptions;
  declare model: CartEntryService;

  /**
   * Kept on the view, not in the model, so it outlasts the renders that model changes cause.
   */
  private isOpen = false;

  constructor(options: CartEntryServicesItemViewOptions) {
    super(options);
    this.listenTo(this.model, 'change', this.render);
    this.debounce('onAdd');
    this.debounce('onSubtract');
  }

  addClass() {
    return 'cart-entry-service';
  }

  onRender() {
    const row = serviceRow({
      service: this.model,
      isEditable: this.options.editable,
      isOpen: this.isOpen,
      onToggle: () => this.onServiceInfoClick(),
      onAdd: () => this.onAdd(),
      onSubtract: () => this.onSubtract(),
      onEdit: () => this.onQuantityClick(),
    });
    // A render may replace the button that has the focus, as when the first piece turns "AGGIUNGI"
    // into a stepper, so it runs inside keepFocus.
    keepFocus(this.el, () => this.renderTemplate(row));
  }

  onAdd() {
    // Passes the quantity that is wanted, not the difference: with 1 taken it asks for 2.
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
    // The model knows nothing of isOpen, so no "change" event would draw this.
    this.render();
  }
}
