/*
 * Shows where the parcel goes and, where digital receipts are switched off, where the invoice
 * goes. Both addresses belong to the cart, and a change in either renders the section again. The
 * two edit buttons lead to one method, which opens the address picker and hands the chosen address
 * to changeAddress.
 */
import { html, nothing } from 'lit-html';
import { __, AppView, type BaseViewOptions, context } from '#framework';
import { report } from '#shell';
import type { CartAddress } from '../../cart/models/CartAddress';
import type { AddressType } from '../../profile/models/Address';
import { changeAddress, openAddressPicker } from '../controllers/addressPicker';
import { describeContents } from '../models/describeCart';
import type { PlaceOrder } from '../models/PlaceOrder';
import { invoiceLines, missingData, writePlace } from './addressLines';
import { sectionHeader } from './sectionHeader';

interface Addresses {
  shipping: CartAddress;
  /** That of the invoice. With digital receipts a section of its own asks for it. */
  billing?: CartAddress;
  onEditShipping(): void;
  onEditBilling(): void;
}

const addresses = ({ shipping, billing, onEditShipping, onEditBilling }: Addresses) => html`
  ${sectionHeader({ title: __('Indirizzo di spedizione'), onEdit: onEditShipping })}
  <p class="row"><i class="icon-house"></i> <span>${recipient(shipping)}</span></p>
  ${billing ? invoice(billing, onEditBilling) : nothing}`;

const recipient = ({ attributes }: CartAddress) => {
  const { firstName, lastName } = attributes;
  const place = writePlace(attributes);
  // Needs both names and a place: if one of the three is missing, the whole address gives way to
  // missingData.
  if (!firstName || !lastName || !place) return missingData();
  return html`<b>${firstName} ${lastName}</b><br>${place}`;
};

/**
 * Trusts the address's own isValid here, while the recipient is checked field by field.
 */
const invoice = (address: CartAddress, onEdit: () => void) => html`
  ${sectionHeader({ title: __('Fatturazione'), onEdit })}
  <p class="row">
    <i class="icon-document"></i>
    <span>${address.isValid() ? invoiceLines(address.attributes) : missingData()}</span>
  </p>`;

/** Where the order is sent, and its invoice. */
export class CheckoutSendToHomeView extends AppView<PlaceOrder> {
  declare model: PlaceOrder;

  /**
   * Taken once, right after super. The listeners stay on these two objects, so the cart has to
   * change them in place for the section to follow.
   */
  private shippingAddress = this.model.parent.shippingAddress;
  private billingAddress = this.model.parent.billingAddress;

  constructor(options: BaseViewOptions<PlaceOrder>) {
    super(options);
    this.listenTo(this.shippingAddress, 'change', this.render);
    this.listenTo(this.billingAddress, 'change', this.render);
    // A string that must match the method's name.
    this.debounce('openAddressesPage');
  }

  addClass() {
    return 'checkout-section checkout-send-to-home';
  }

  onRender() {
    // Asked on each render. With receipts on, billing is undefined and the template drops the
    // invoice part.
    const hasReceipts = context.configuration.digitalReceipt();
    const screen = addresses({
      shipping: this.shippingAddress,
      billing: hasReceipts ? undefined : this.billingAddress,
      onEditShipping: () => this.onClickEditShippingAddress(),
      onEditBilling: () => this.onClickEditBillingAddress(),
    });
    this.renderTemplate(screen);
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
      // Reports once the change has settled, whether it succeeded or failed, so describeContents
      // reads the cart as it is afterwards. The picker gets the promise back.
      onChoose: address =>
        changeAddress(cart, type, address).finally(() => {
          if (this.isTablet) return; // the trackers have never heard of it from there
          report('select_address_in_checkout', { data: describeContents(cart) });
        }),
    });
  }
}
