/*
 * Lists the services of a cart line and carries a new quantity from a row to the cart. Row views
 * are subviews kept under the id of their service, so a render reuses the ones that still fit and
 * drops the rest. An "edit" from a row becomes a cart request, and only its success is reported
 * and announced on pubsub. The list redraws when the line's collections or its services total
 * change.
 */
import { html, nothing } from 'lit-html';
import { repeat } from 'lit-html/directives/repeat.js';
import { __, BaseView, type BaseViewOptions, context, money, pubsub } from '#framework';
import { report } from '#shell';
import type { CartEntry } from '../models/CartEntries';
import type { CartEntryService } from '../models/CartEntryServices';
import { changeCart } from '../models/changeCart';
import { CartEntryServicesItemView } from './CartEntryServicesItemView';
import './CartEntryServicesView.css';

declare module '../../../framework/pubsub' {
  interface AppEvents {
    /** The shopper has taken a service for a product, or given one back. */
    'change:services': [];
  }
}

interface CartEntryServicesViewOptions extends BaseViewOptions<CartEntry> {
  model: CartEntry;
  /** Leaves out what could still be taken. */
  activeServicesOnly?: boolean;
  /**
   * Counts as true when it is left out. With false the rows only tell what was taken.
   */
  editable?: boolean;
  /** Ends with a button that shows all services. */
  addButton?: boolean;
}

interface ServicesList {
  rows: HTMLElement[];
  /** What all that was taken costs. */
  total: number;
  /** How many there are to choose from. Missing without a button for them. */
  count?: number;
  onOpen(): void;
}

/**
 * Each row element is its own key, so a service that changes place takes its element along. A
 * total of 0 hides the sum, and a count that is 0 or missing hides the button.
 */
const servicesList = ({ rows, total, count, onOpen }: ServicesList) => html`
  <ul>${repeat(
    rows,
    row => row,
    row => html`<li>${row}</li>`,
  )}</ul>
  ${total ? html`<p class="total">${__('Totale servizi')} <b>${money(total)}</b></p>` : nothing}
  ${
    count
      ? html`
          <button class="open-services" @click=${onOpen}>
            ${count === 1 ? `C'è 1 servizio disponibile` : `Ci sono ${count} servizi disponibili`}
            <i class="icon-arrow-right"></i>
          </button>`
      : nothing
  }`;

/** The services of a line: those that were taken, or all that can be. Triggers "open" to show all. */
export class CartEntryServicesView extends BaseView<CartEntry> {
  declare options: CartEntryServicesViewOptions;
  declare model: CartEntry;

  constructor(options: CartEntryServicesViewOptions) {
    super({ editable: true, ...options });
    const { model } = this;
    this.listenTo(model.services, 'update reset', this.render);
    this.listenTo(model.activeServices, 'update reset', this.render);
    this.listenTo(model, 'change:totalServicesPrice', this.render);
  }

  addClass() {
    return 'cart-entry-services';
  }

  onRender() {
    const { model, options } = this;
    const services = options.activeServicesOnly ? model.activeServices : model.services;
    // The loop over the services below never meets the ones that have left, so their rows have to
    // go here.
    for (const code of this.views.keys()) if (!services.get(code)) this.removeSubView(code);
    const list = servicesList({
      rows: services.map(service => this.renderItem(service).el),
      total: model.get('totalServicesPrice')?.value ?? 0,
      count: options.addButton ? model.services.length : undefined,
      onOpen: () => this.onAddClick(),
    });
    this.renderTemplate(list);
  }

  renderItem(service: CartEntryService) {
    const shown = this.getSubView<CartEntryServicesItemView>(service.id as string);
    // The same id can come back as another object. A row kept for the old one would listen to a
    // model that no longer changes with the cart.
    if (shown?.model === service) return shown;
    const row = new CartEntryServicesItemView({
      model: service,
      editable: this.options.editable!,
    });
    this.replaceSubView(service.id as string, row);
    // Only a new row gets here, so a reused one is not listened to twice.
    this.listenTo(row, 'edit', this.onItemEdit);
    this.listenTo(row, 'open', this.onAddClick);
    return row.render();
  }

  async onItemEdit({ model: service }: CartEntryServicesItemView, quantity: number) {
    // Read before the request, which may change the model. Going from 1 to 2 must compare 2 > 1 to
    // be reported as an addition.
    const before = service.get('quantity');
    const { code, name } = service.attributes;
    const isChanged = await changeCart(context.cart!.addService(this.model, code!, quantity), {
      isQuiet: true,
    });
    if (!isChanged) return;
    const { priceValue, totalPrice } = service.attributes;
    // priceValue goes before totalPrice, and 0 is reported when neither is there.
    const price = (priceValue ?? totalPrice)?.value ?? 0;
    report(quantity > before ? 'addGuaranteeToCart' : 'removeGuaranteeToCart', {
      data: {
        serviceCode: code!,
        productCode: this.model.product.id as string,
        item_name: name!,
        price,
        quantity,
        full_price: price,
      },
    });
    pubsub.trigger('change:services');
  }

  onAddClick() {
    this.trigger('open');
  }
}
