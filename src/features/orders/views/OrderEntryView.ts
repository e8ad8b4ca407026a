/*
 * Draws one product of an order: picture, title, price, quantity, cancelled items, extra services
 * and a bar for each of its consignments. A change of the entry or of the order runs the render
 * again, which gathers the values and hands them to plain template functions. The picture and the
 * bars are subviews that outlive a render, so their elements are placed into the new template
 * rather than built anew. A bar that reports 'open' leads to the tracking page of its consignment.
 */
import { html, nothing } from 'lit-html';
import { __, AppView, type BaseViewOptions, ImageView, money } from '#framework';
import { NO_PICTURE, openPage } from '#shell';
import type { CartEntryService } from '../../cart/models/CartEntryServices';
import type { Order } from '../models/Order';
import type { OrderEntry } from '../models/OrderEntries';
import type { Tracking } from '../models/Trackings';
import { ConsignmentTrackingBarView } from './ConsignmentTrackingBarView';
import { TrackingPage } from './TrackingPage';
import './OrderEntryView.css';

interface OrderEntryViewOptions extends BaseViewOptions<OrderEntry> {
  model: OrderEntry;
  order: Order;
}

interface OrderedProduct {
  entry: OrderEntry;
  image: HTMLElement;
  /** So many of its items. */
  cancelled: number;
  trackingBars: HTMLElement[];
}

/**
 * The entry may have no product: the title then stays blank and the price is written as 0.
 */
const orderedProduct = ({ entry, image, cancelled, trackingBars }: OrderedProduct) => {
  const { product, services, attributes } = entry;
  return html`
    ${image}
    <div class="product">
      ${
        cancelled > 0
          ? html`
              <p class="cancelled">
                ${__('Prodotti annullati: ')}${cancelled}${__(' di ')}${attributes.quantity}
              </p>`
          : nothing
      }
      <h2>${product?.get('title')}</h2>
      <p class="price">${money(product?.price.get('originalValue') ?? 0)}</p>
      <p>${__('Quantità')} <b>${attributes.quantity}</b></p>
    </div>
    ${
      services.length > 0
        ? html`
            <section class="services">
              <h3>${__('Servizi aggiuntivi')}</h3>
              <ul>${services.map(orderedService)}</ul>
            </section>`
        : nothing
    }
    ${
      trackingBars.length > 0 ? html`<section class="parcels">${trackingBars}</section>` : nothing
    }`;
};

/**
 * A quantity of 3 puts "3 × " before the title, while 1 or a missing quantity puts nothing. A
 * total that is missing or 0 reads as free.
 */
const orderedService = ({ attributes }: CartEntryService) => {
  const { title, quantity = 1, totalPrice } = attributes;
  return html`
    <li>
      <span>${quantity > 1 ? `${quantity} × ` : ''}${title}</span>
      <b>${totalPrice?.value ? money(totalPrice.value) : __('Gratuito')}</b>
    </li>`;
};

/** A product of an order, and where its parcels are. */
export class OrderEntryView extends AppView<OrderEntry> {
  declare options: OrderEntryViewOptions;
  declare model: OrderEntry;
  private image = new ImageView({ placeholder: NO_PICTURE });

  constructor(options: OrderEntryViewOptions) {
    super(options);
    this.addSubView('image', this.image);
    this.listenTo(this.model, 'change', this.render);
    this.listenTo(options.order, 'change', this.render);
  }

  addClass() {
    return 'order-entry';
  }

  onRender(rendered: boolean) {
    const { model: entry, image } = this;
    image.setSource(entry.product?.getProductImage());
    const product = orderedProduct({
      entry,
      image: image.el,
      cancelled: this.countCancelledItems(),
      trackingBars: entry.getConsignmentEntries().map(parcel => this.getTrackingBar(parcel).el),
    });
    this.renderTemplate(product);
    // Later renders pass through setSource alone, as the element of the picture is already in
    // place.
    if (!rendered) image.renderNow();
  }

  /**
   * Adds up the first entry of each cancelled parcel when its product code is that of this entry.
   * Two such parcels, one with quantity 2 and one without a quantity, give 2 + 1 = 3; a parcel
   * without entries adds nothing.
   */
  private countCancelledItems() {
    const code = this.model.product?.get('code');
    return this.options.order.consignments
      .filter(parcel => parcel.get('status') === 'CANCELLED')
      .flatMap(parcel => parcel.get('entries')?.[0] ?? [])
      .filter(({ orderEntry }) => orderEntry?.product?.code === code)
      .reduce((sum, { quantity = 1 }) => sum + quantity, 0);
  }

  /** Each reading of the order brings new records. */
  private getTrackingBar(tracking: Tracking) {
    const name = `consignment-${tracking.id}`;
    const known = this.getSubView<ConsignmentTrackingBarView>(name);
    // Compares the records themselves, not their ids: a new record under a known id gets a new bar
    // in the place of the old one, so that a tap opens the record now shown.
    if (known?.model === tracking) return known;
    const bar = new ConsignmentTrackingBarView({ model: tracking });
    this.listenTo(bar, 'open', () => this.openTracking(tracking));
    this.replaceSubView(name, bar);
    return bar.render();
  }

  private openTracking(model: Tracking) {
    const { state } = this;
    const { product } = this.model;
    openPage(place => new TrackingPage({ ...place, model, product }), { state });
  }
}
