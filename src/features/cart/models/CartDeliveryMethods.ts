/*
 * Holds the ways in which a cart can be delivered and sends the shopper's choice among them. The
 * list is read below its cart and marks the mode that the cart has at that moment. A choice saves
 * one of the methods, but to an action of the cart instead of the method's own address. Everything
 * here leans on the cart, which a method reaches through its collection, so a method outside such
 * a list can't be sent.
 */
import { AppModel, askForAnswer, type Callback, type Price, tell } from '#framework';
import type { Money } from '../../catalogue/models/BaseProduct';
import { CartCollection } from './CartCollection';

/** Other home deliveries cost so much more than "ConsegnaBase". */
type DeliveryCode = 'ConsegnaBase' | 'ConsegnaPiano' | 'RitiroInNegozio' | (string & {});

/** A way in which a cart can reach the shopper. */
export interface DeliveryModeRecord {
  code: DeliveryCode;
  title: string;
  description: string;
  longDescription: string;
  /** "HOME" for a delivery to the home. */
  group: string | null;
  price: Pick<Money, 'currencyIso' | 'value'>;
  /** Whether it can be chosen now. */
  isValid: boolean;
  isTechnical?: boolean;
  /** Why it can't be chosen. Markup. */
  message?: string;
}

interface DeliveryMethodAttributes extends DeliveryModeRecord {
  /**
   * Not from the server: the list works it out when it is read.
   */
  selected: boolean;
  // Only sent:
  type?: string;
  deliveryModeCode?: string;
}

/** The server's answer to a choice. */
export interface DeliveryAnswer {
  messages?: { type: string; message: string }[];
}

export class CartDeliveryMethod extends AppModel<DeliveryMethodAttributes> {
  declare price: Price;

  preinitialize() {
    this.idAttribute = 'code';
  }

  defaults() {
    return {
      isValid: false,
      price: { currencyIso: 'EUR', value: 0 },
      group: null,
      title: '',
      description: '',
      longDescription: '',
      selected: false,
    };
  }

  url() {
    return this.cart.getResourceUrl(`deliverymodes/${encodeURIComponent(this.get('code'))}`);
  }

  sync(method: string, mode: this, options: { customAction?: string }) {
    const { customAction } = options;
    // Backbone would send an update for a model that has an id, and here the code is one, so a
    // plain save is turned into a POST.
    if (!customAction) return super.sync(method === 'update' ? 'create' : method, mode, options);
    const url = this.cart.getResourceUrl(customAction);
    // The `url` in the options goes before the method's own `url()`.
    return super.sync('create', mode, { ...options, url });
  }

  parse(record: DeliveryModeRecord) {
    // The answer to a choice comes through here as well. It has no price, or may be empty, and
    // passes unchanged.
    if (!record?.price) return record;
    const price = { ...record.price };
    // The base delivery costs what the cart says. With 9.90 there, a record of 0 becomes 9.90,
    // while "ConsegnaPiano" keeps its own price. Written to a copy, so the record stays as it
    // came.
    if (record.code === 'ConsegnaBase') price.value = this.cart.get('deliveryProductCost').value;
    this.initPrice({ price }, 'deliveryMethod');
    return { ...record, price };
  }

  chooseHome() {
    return this.send('changeDeliveryMode', { type: 'HOME' });
  }

  chooseStore() {
    return this.send('changeDeliveryMode', { type: 'store' });
  }

  /** Among the ways to the home. */
  chooseThis() {
    return this.send('changeHomeDeliveryType', { deliveryModeCode: this.get('code') });
  }

  // Agreed names for these operations:

  setHomeDelivery(callback: Callback<DeliveryAnswer>) {
    tell(this.chooseHome(), callback);
  }

  setStorelivery(callback: Callback) {
    // Hands on the failure alone; the answer and its messages are dropped, unlike with the two
    // choices for the home.
    tell(this.chooseStore(), failure => callback(failure));
  }

  setHomeTypeDelivery(callback: Callback<DeliveryAnswer>) {
    tell(this.chooseThis(), callback);
  }

  isBaseDeliveryMethod() {
    return this.get('code') === 'ConsegnaBase';
  }

  private get cart() {
    return (this.collection as unknown as CartDeliveryMethods).parent;
  }

  private async send(customAction: string, changes: Partial<DeliveryMethodAttributes>) {
    try {
      // The `await` is needed: without it a rejection would get past the `catch`.
      return await askForAnswer<DeliveryAnswer>(handlers =>
        this.save(changes, { ...handlers, customAction }),
      );
    } catch (failure) {
      // Callers get the server's own words if it sent JSON, otherwise the request, such as after a
      // timeout.
      throw (failure as JQuery.jqXHR).responseJSON ?? failure;
    }
  }
}

/** The ways in which a cart can reach the shopper. */
export class CartDeliveryMethods extends CartCollection<CartDeliveryMethod> {
  preinitialize(...args: Parameters<CartCollection<CartDeliveryMethod>['preinitialize']>) {
    super.preinitialize(...args);
    this.model = CartDeliveryMethod;
  }

  url() {
    return this.parent.getResourceUrl('deliverymodes');
  }

  parse({ deliveryModes = [] }: { deliveryModes?: DeliveryModeRecord[] }) {
    // A cart without a mode leaves all unselected. The marks don't follow a later change of the
    // cart until the list is read again.
    const code = this.parent.getDeliveryMode()?.code;
    return deliveryModes.map(mode => ({ ...mode, selected: mode.code === code }));
  }

  getBaseDeliveryMethod() {
    return this.get('ConsegnaBase');
  }
}
