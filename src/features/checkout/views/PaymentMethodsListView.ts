/*
 * Lists saved cards by giving the general list view its row class, row height and empty text, and
 * by building a card row for each item.
 */
import { __, type ListItemViewOptions, ListView, type ListViewOptions } from '#framework';
import type { CartPaymentMethod } from '../../cart/models/CartPaymentMethods';
import { PaymentMethodsListItemView } from './PaymentMethodsListItemView';

const noCard = 'Per aggiungere una nuova carta di credito scegli "Salva carta" durante un acquisto';

/** The shopper's saved cards, below each other. */
export class PaymentMethodsListView extends ListView<CartPaymentMethod> {
  /**
   * The caller's options are spread last, so they can replace any of these defaults.
   */
  constructor(options: Partial<ListViewOptions<CartPaymentMethod>>) {
    super({
      itemClass: 'payment-methods-list-item favourite-card',
      itemHeight: 175,
      emptyText: __(noCard),
      ...options,
    });
  }

  getListItemViewAtIndexWithOptions(
    _index: number,
    options: ListItemViewOptions<CartPaymentMethod>,
  ) {
    return new PaymentMethodsListItemView(options);
  }
}
