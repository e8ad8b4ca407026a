import { AppModel, type Backbone, type Price } from '#framework';
import type { OrderedService } from '../../../shell/analytics';
import type { Money } from '../../catalogue/models/BaseProduct';
import { MergingCollection } from './MergingCollection';

declare module 'backbone' {
  interface Parseable {
    /** The records are those of services that a line has. */
    activeService?: boolean;
  }
  interface AddOptions {
    activeService?: boolean;
  }
  interface PersistenceOptions {
    /** The line that a service is for. */
    entryNumber?: number;
  }
}

/** A service that can be added to a line, such as a warranty. */
export interface ServiceRecord {
  code: string;
  name: string;
  title?: string;
  /** Markup. */
  description?: string;
  /** It comes with the product, and nobody can take it off. */
  mandatory?: boolean;
  /** How many of it the line may have. */
  availableQuantity?: number;
  quantity?: number;
  active?: boolean;
  priceValue?: Money;
}

/** One that was taken is an entry of the cart. */
export interface ActiveServiceRecord {
  entryNumber: number;
  quantity: number;
  basePrice?: Money;
  totalPrice?: Money;
  availableQuantity?: number;
  mandatory?: boolean;
  product: Partial<ServiceRecord> & { additionalServiceCode: string };
}

export interface ServiceAttributes extends ServiceRecord {
  quantity: number;
  active: boolean;
  /** Its own number in the cart, once it is taken. */
  entryNumber?: number;
  additionalServiceCode?: string;
  basePrice?: Money;
  totalPrice?: Money;
}

/** A cart or an order. */
interface ServicesOwner {
  getResourceUrl?(path?: string): string;
}

export class CartEntryService extends AppModel<ServiceAttributes> {
  declare price: Price;

  preinitialize() {
    this.idAttribute = 'code';
  }

  url() {
    return (this.collection as unknown as CartEntryServices).parent.getResourceUrl!();
  }

  /** With "update" it changes a service that the line has; otherwise it takes a further one. */
  sync(_method: string, service: this, options: Backbone.PersistenceOptions) {
    const isTaken = options.customAction === 'update';
    const { code, quantity } = service.attributes;
    const entryNumber = isTaken ? service.get('entryNumber') : options.entryNumber;
    return super.sync('create', service, {
      ...options,
      url: `${this.url()}/${isTaken ? 'update' : 'services'}`,
      attrs: { code, quantity, entryNumber },
    });
  }

  parse(record: ServiceRecord | ActiveServiceRecord, { activeService }: Backbone.Parseable = {}) {
    if (!(record instanceof Object) || 'messages' in record) return undefined!;
    if ('basePrice' in record || 'priceValue' in record) this.initPrice(record, 'cartEntryService');
    if (activeService) return readActiveService(record as ActiveServiceRecord);
    const { quantity = 0, active = false } = record as ServiceRecord;
    return { ...record, quantity, active } as ServiceAttributes;
  }

  isMandatory() {
    return Boolean(this.get('mandatory'));
  }

  toAnalytics(): OrderedService {
    return {
      id: this.get('additionalServiceCode')!,
      name: this.get('name'),
      firstLevelCategory: 'garanzia',
      price: this.get('totalPrice')?.value ?? 0,
      quantity: 1,
    };
  }
}

/** Services of one line: those that come with the product first, the others by name. */
export class CartEntryServices extends MergingCollection<CartEntryService> {
  declare parent: ServicesOwner;

  preinitialize(_records?: object[], { parent }: { parent?: ServicesOwner } = {}) {
    this.model = CartEntryService;
    this.parent = parent!;
  }

  modelId({ product, code }: Partial<ActiveServiceRecord & ServiceRecord>) {
    return (product?.additionalServiceCode ?? code)!;
  }

  comparator(one: CartEntryService, other: CartEntryService) {
    const [name = '', otherName = ''] = [one.get('name'), other.get('name')];
    const order = Number(other.isMandatory()) - Number(one.isMandatory());
    return order || Number(name > otherName) - Number(name < otherName);
  }
}

function readActiveService({ product, ...entry }: ActiveServiceRecord): ServiceAttributes {
  if (!(product instanceof Object)) return undefined!;
  const { quantity, entryNumber, basePrice, totalPrice, availableQuantity, mandatory } = entry;
  return {
    ...(product as ServiceRecord & { additionalServiceCode: string }),
    quantity,
    entryNumber,
    basePrice,
    totalPrice,
    availableQuantity,
    mandatory,
    code: product.additionalServiceCode,
    active: true,
  };
}
