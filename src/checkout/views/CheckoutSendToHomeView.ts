/*
 * Shows the recipient and shipping address of the order and, where no digital receipt is possible,
 * the address of its invoice. Both addresses belong to the cart, the parent of the order, and a
 * change of either draws the section again. The edit buttons lead to openAddressesPage, which
 * opens the picker and hands the chosen address to changeAddress.
 */
import { html, nothing, render } from 'lit-html';
import { __, AppView, type BaseViewOptions, context } from '../../framework';
import type { AddressType } from '../../profile/models/Address';
import { report } from '../../shell';
import { changeAddress, openAddressPicker } from '../controllers/addressPicker';
import { describeContents } from '../models/describeCart';
import type { PlaceOrder } from '../models/PlaceOrder';
import { invoiceLines, missingData, writePlace } from './addressLines';
import { sectionHeader } from './sectionHeader';

const addresses = (view: CheckoutSendToHomeView) => html`
  ${sectionHeader({
    title: __('Indirizzo di spedizione'),
    onEdit: () => view.onClickEditShippingAddress(),
  })}
  <p class="row"><i class="icon-house"></i> <span>${recipient(view)}</span></p>
  ${context.configuration.digitalReceipt() ? nothing : invoice(view)}`;

const recipient = ({ shippingAddress: { attributes } }: CheckoutSendToHomeView) => {
  const { firstName, lastName } = attributes;
  const place = writePlace(attributes);
  // Without a first name, a last name or a place, the row shows the missing-data notice rather
  // than a partial recipient.
  if (!firstName || !lastName || !place) return missingData();
  return html`<b>${firstName} ${lastName}</b><br>${place}`;
};

/** Where a digital receipt is possible, its own section asks for the address of an invoice. */
const invoice = (view: CheckoutSendToHomeView) => {
  const { billingAddress } = view;
  return html`
    ${sectionHeader({
      title: __('Fatturazione'),
      onEdit: () => view.onClickEditBillingAddress(),
    })}
    <p class="row">
      <i class="icon-document"></i>
      <span>${billingAddress.isValid() ? invoiceLines(billingAddress.attributes) : missingData()}</span>
    </p>`;
};

/** Where the order is sent, and its invoice. */
export class CheckoutSendToHomeView extends AppView<PlaceOrder> {
  declare model: PlaceOrder;

  /**
   * Field initialisers run once super has returned, so this.model can be read by then, and before
   * the rest of the constructor, which listens to both addresses.
   */
  readonly shippingAddress = this.model.parent.shippingAddress;
  readonly billingAddress = this.model.parent.billingAddress;

  constructor(options: BaseViewOptions<PlaceOrder>) {
    super(options);
    this.listenTo(this.shippingAddress, 'change', this.render);
    this.listenTo(this.billingAddress, 'change', this.render);
    this.debounce('openAddressesPage');
  }

  addClass() {
    return 'checkout-section checkout-send-to-home';
  }

  onRender() {
    render(addresses(this), this.el);
  }

  onClickEditShippingAddress() {
    this.openAddressesPage('shipping');
  }

  onClickEditBillingAddress() {
    this.openAddressesPage('billing');
  }

  openAddressesPage(type: AddressType) {
    const cart = this.model.parent;
    openAddressPicker({
      type,
      state: this.state!,
      // finally sends the report after a failed change as well as a successful one, and the
      // promise it returns still fails if the change did, so the picker receives either outcome.
      onChoose: address =>
        changeAddress(cart, type, address).finally(() => {
          if (this.isTablet) return; // the trackers have never heard of it from there
          report('select_address_in_checkout', { data: describeContents(cart) });
        }),
    });
  }
}
