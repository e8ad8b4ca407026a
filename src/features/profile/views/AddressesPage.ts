import { html } from 'lit-html';
import { __, ask, BaseView, PageView, type PageViewOptions, pubsub } from '#framework';
import { createPageBar, keepFresh, report, whileBusy } from '#shell';
import { openAddressEditor } from '../controllers/openAddressEditor';
import { prepareAddressHelp } from '../controllers/prepareAddressHelp';
import { Address, type AddressType } from '../models/Address';
import type { Addresses } from '../models/Addresses';
import { AddressesListView } from './AddressesListView';
import './AddressesPage.css';

export interface AddressesPageOptions extends PageViewOptions {
  type?: AddressType;
  /** `TEMPLATE_BUTTON` to choose an address, `TEMPLATE_STANDARD` to look after all of them. */
  templateType?: string;
  collection: Addresses;
  /** The favourite is also the one to use. */
  inCheckoutStep?: boolean;
  /** A tapped address is chosen, even where one looks after them. */
  fromCheckout?: boolean;
  /** Begins with the form for a new address. */
  createNew?: boolean;
  /** Begins with the form for `currentAddress`, which is checked at once. */
  openCurrentAddress?: boolean;
  currentAddress?: Address;
  /** The address in the book that an order uses. */
  associatedAddressToOrder?: Address;
  fgasTooltipText?: string;
  /** "large" in the dialog of a tablet. */
  layout?: string;
}

type Done = () => void;

/** In place of the cards of an empty list. */
class NoAddressView extends BaseView {
  onRender() {
    const onTap = () => this.trigger('new');
    const button = html`
      <button class="main-action" @click=${onTap}>${__('Inserisci un indirizzo')}</button>`;
    this.renderTemplate(button);
  }
}

/** The address book. Triggers "selectItem" (address, done) for the one to use. */
export class AddressesPage extends PageView {
  static readonly TYPE_SHIPPING = 'shipping';
  // Agreed names:
  static readonly TYPE_BILLING = 'billing';
  static readonly TEMPLATE_BUTTON = AddressesListView.TEMPLATE_BUTTON;
  static readonly TEMPLATE_STANDARD = AddressesListView.TEMPLATE_STANDARD;

  declare options: AddressesPageOptions;

  protected barColor = 'C0';

  constructor(options: AddressesPageOptions) {
    const { type = 'shipping', templateType = AddressesPage.TEMPLATE_BUTTON } = options;
    super({ ...options, type, templateType } as PageViewOptions);
    prepareAddressHelp();
    this.debounce('onNew');
    const { collection, inCheckoutStep, fgasTooltipText, layout, associatedAddressToOrder } =
      options;
    const bar = createPageBar(this, {
      center: type === 'billing' ? __('Indirizzi di fatturazione') : __('Indirizzi di spedizione'),
      right: html`
        <button aria-label=${__('Nuovo indirizzo')}><i class="icon-plus"></i></button>`,
      addClass: 'addresses-bar',
      layout,
    });
    this.addSubView('navigationBar', bar);
    this.listenTo(bar, 'rightClick', this.onNew);

    const emptyView = new NoAddressView();
    this.addSubView('empty', emptyView);
    this.listenTo(emptyView, 'new', this.onNew);
    const list = new AddressesListView({
      collection,
      emptyView,
      inCheckoutStep,
      fgasTooltipText,
    });
    this.addSubView('list', list);
    this.listenTo(list, 'selectItem', this.onSelectItem);

    this.listenTo(pubsub, 'shipment-info-page:newAddress', ({ viewstack }) => {
      if (viewstack === this.viewstack) this.onNew();
    });
    keepFresh(this, () => collection.fetch()); // without a channel it calls off no other reading
    if (associatedAddressToOrder) {
      const event = 'from:shipment-info-page:pop-page-after-save';
      this.listenTo(associatedAddressToOrder, event, this.close);
    }
    report('screenView', { screenType: 'profile', screenName: `users/edit/${type}-addresses` });
  }

  addClass() {
    return 'addresses-page';
  }

  onRender(rendered: boolean) {
    if (rendered) return;
    this.el.append(this.getSubView<AddressesListView>('list')!.render().el);
    const { createNew, openCurrentAddress, currentAddress } = this.options;
    setTimeout(() => {
      if (this.destroyed) return;
      if (createNew) this.onNew();
      else if (openCurrentAddress && currentAddress) this.openCurrentAddress(currentAddress);
    }, 200);
  }

  /** Opens the form for a new address, and shows it among the others once it is saved. */
  onNew() {
    const { type, collection, fgasTooltipText } = this.options;
    const address = new Address({}, { type, collection });
    this.listenToOnce(address, 'change:addressId', () => this.onCreated(address));
    openAddressEditor(address, { state: this.state!, isInList: true, fgasTooltipText });
  }

  onSelectItem(address: Address, done: Done) {
    const { fromCheckout, fgasTooltipText } = this.options;
    if (this.isPicker() || fromCheckout) {
      this.trigger('selectItem', address, done);
      return;
    }
    openAddressEditor(address, { state: this.state!, fgasTooltipText });
    done();
  }

  openCurrentAddress(address: Address, done: Done = () => {}) {
    const { associatedAddressToOrder } = this.options;
    if (this.isPicker()) {
      this.trigger('selectItem', address, done);
    } else {
      openAddressEditor(address, { state: this.state!, normalize: true, associatedAddressToOrder });
    }
  }

  private isPicker() {
    return this.options.templateType === AddressesPage.TEMPLATE_BUTTON;
  }

  private async onCreated(address: Address) {
    const { type, collection } = this.options;
    address.collection = undefined!; // the list reads one of its own
    const network = `user:${type}-addresses`;
    const isRead = await whileBusy(ask(handlers => collection.fetch({ network, ...handlers })));
    if (isRead && this.isPicker()) this.trigger('selectItem', address, () => {});
  }
}
