/*
 * Lists addresses as cards and hands a tapped one on to whoever listens. Two options of the list
 * pass through to each card, which needs them for its own buttons.
 */
import { type ListSelection, ListView, type ListViewOptions } from '#framework';
import type { Address } from '../models/Address';
import { AddressesListItemView, type AddressesListItemViewOptions } from './AddressesListItemView';

interface AddressesListViewOptions extends ListViewOptions<Address> {
  inCheckoutStep?: boolean;
  fgasTooltipText?: string;
}

/** The addresses of a shopper as cards. Triggers "selectItem" (address, done) for a tapped one. */
export class AddressesListView extends ListView<Address> {
  static readonly TEMPLATE_BUTTON = 'button-template';
  static readonly TEMPLATE_STANDARD = 'standard-template';

  declare options: AddressesListViewOptions;

  constructor(options: Partial<AddressesListViewOptions>) {
    // The caller's options come last, so they can replace the class and the height of 270.
    super({ itemClass: 'addresses-list-item favourite-card', itemHeight: 270, ...options });
  }

  addClass() {
    return 'addresses-list';
  }

  getListItemViewAtIndexWithOptions(_index: number, options: AddressesListItemViewOptions) {
    const { inCheckoutStep, fgasTooltipText } = this.options;
    return new AddressesListItemView({ ...options, inCheckoutStep, fgasTooltipText });
  }

  /**
   * "done" is passed on rather than called, so the listener has to call it when its work with the
   * tapped row is over.
   */
  onSelectItem({ view }: ListSelection<Address>, done: () => void) {
    this.trigger('selectItem', view.model, done);
  }
}
