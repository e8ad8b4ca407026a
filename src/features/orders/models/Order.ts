import { addDays, isValid, parseISO } from 'date-fns';
import {
  AppModel,
  type Backbone,
  context,
  encodeSegment,
  env,
  isRecord,
  type Price,
} from '#framework';
import { slugify } from '#shell';
import type { HybrisAuth } from '../../account/models/HybrisAuth';
import { listPurchases } from '../../cart/models/listPurchases';
import type { Money } from '../../catalogue/models/BaseProduct';
import { Invoices } from './Invoices';
import { type ConsignmentRecord, OrderConsignmentEntries } from './OrderConsignmentEntries';
import { OrderEntries, type OrderEntryRecord } from './OrderEntries';
import type { Orders } from './Orders';
import { Trackings } from './Trackings';

/** An amount as far as orders tell it. */
export type OrderMoney = Pick<Money, 'currencyIso' | 'value'>;

export interface OrderAddress {
  companyName?: string;
  firstName?: string;
  lastName?: string;
  streetName?: string;
  streetNumber?: string;
  postalCode?: string;
  town?: string;
}

export interface OrderAttributes {
  code: string;
  /** One of `Order.STATUS_...`, for the retailer's own work. */
  status?: string;
  /** One of `Order.CUSTOMER_STATUS_...`, and its text and colour for the shopper. */
  customerStatus?: string;
  customerStatusDisplay?: string;
  customerStatusCssClass?: string;

  created?: string;
  placed?: string;
  /** When it was collected in the store. */
  pickupDate?: string;

  deliveryMode?: { code: string; title?: string };
  /** Where it is collected. */
  deliveryStore?: { features?: { key: string }[] };
  paymentMode?: { code: string; name?: string };
  deliveryAddress?: OrderAddress;
  paymentAddress?: OrderAddress;

  subTotal?: OrderMoney;
  total?: OrderMoney;
  totalPrice?: OrderMoney;
  deliveryCost?: OrderMoney;
  totalDiscounts?: OrderMoney;
  totalTax?: OrderMoney;
  loyaltyDiscount?: OrderMoney;
  appliedOrderPromotions?: { promotion?: { code?: string; discountedValue?: number } }[];

  /** Paths of the pictures of what was ordered. */
  productImages?: string[];
  /** The numbers of its documents: digital receipts, or else invoices. */
  orderInvoices?: string[];
  digitalReceipt: boolean;

  /** Where the shopper books the time of the collection. */
  bookingLink: string | null;
  selfCancel: boolean;
  selfCancellable?: boolean;
  selfReturnable: boolean;
}

interface OrderRecord extends Partial<OrderAttributes> {
  entries?: OrderEntryRecord[];
  consignments?: ConsignmentRecord[];
}

/** The order itself, or a wrapper: the lists of reasons and documents are always on the outside. */
interface OrderAnswer extends OrderRecord {
  order?: OrderRecord;
  selfCancelReasons?: CancelReason[];
  selfReturnReasons?: ReturnReason[];
}

export interface CancelReason {
  key: string;
  value: string;
}

export interface ReturnReason {
  code: string;
  description: string;
}

interface OrderOptions {
  /** Who knows whether the shopper is signed in: the app's own token client, unless given. */
  auth?: HybrisAuth;
}

interface OrderFetchOptions extends Omit<Backbone.ModelFetchOptions, 'success' | 'error' | 'data'> {
  /** Also asks why the shopper may cancel it, or return what it holds. */
  selfCancel?: boolean;
  selfReturnable?: boolean;
  /** It gets the order alone. */
  success?(order: Order, ...none: unknown[]): void;
  error?(order: Order, failure: JQuery.jqXHR, options?: object): void;
}

/** An order of the past. Lists know only its attributes: whoever shows more of it fetches it. */
export class Order extends AppModel<OrderAttributes> {
  // Agreed names:
  static readonly STATUS_CANCELLING = 'CANCELLING';
  static readonly STATUS_CHECKED_VALID = 'CHECKED_VALID';
  static readonly STATUS_CREATED = 'CREATED';
  static readonly STATUS_IN_ALLOCATION = 'IN_ALLOCATION';
  static readonly STATUS_CHECKED_INVALID = 'CHECKED_INVALID';
  static readonly STATUS_ON_VALIDATION = 'ON_VALIDATION';
  static readonly STATUS_PARTIALLY_ALLOCATED = 'PARTIALLY_ALLOCATED';
  static readonly STATUS_SUSPENDED = 'SUSPENDED';
  static readonly STATUS_COMPLETED = 'COMPLETED';
  static readonly STATUS_PARTIALLY_SHIPPED = 'PARTIALLY_SHIPPED';
  static readonly STATUS_PAYMENT_AUTHORIZED = 'PAYMENT_AUTHORIZED';
  static readonly STATUS_ALLOCATED = 'ALLOCATED';
  static readonly STATUS_CANCELLED = 'CANCELLED';
  static readonly STATUS_PAYMENT_NOT_AUTHORIZED = 'PAYMENT_NOT_AUTHORIZED';
  static readonly STATUS_PAYMENT_AMOUNT_RESERVED = 'PAYMENT_AMOUNT_RESERVED';
  static readonly STATUS_SHIPPED = 'SHIPPED';
  static readonly STATUS_AUTOCANCELED = 'AUTOCANCELED';
  static readonly STATUS_PAYMENT_AMOUNT_NOT_RESERVED = 'PAYMENT_AMOUNT_NOT_RESERVED';
  static readonly STATUS_PARTIALLY_SHIPPED_TO_STORE = 'PARTIALLY_SHIPPED_TO_STORE';
  static readonly STATUS_PAYMENT_CAPTURED = 'PAYMENT_CAPTURED';
  static readonly STATUS_PAYMENT_NOT_CAPTURED = 'PAYMENT_NOT_CAPTURED';
  static readonly STATUS_SHIPPED_TO_STORE = 'SHIPPED_TO_STORE';
  static readonly STATUS_FRAUD_CHECKED = 'FRAUD_CHECKED';
  static readonly STATUS_ORDER_PLACED_NOTIFICATION_SENT = 'ORDER_PLACED_NOTIFICATION_SENT';
  static readonly STATUS_ORDER_SPLIT = 'ORDER_SPLIT';
  static readonly STATUS_PROCESSING_ERROR = 'PROCESSING_ERROR';
  static readonly STATUS_WAIT_FRAUD_MANUAL_CHECK = 'WAIT_FRAUD_MANUAL_CHECK';
  static readonly STATUS_PICKUP_NOT_COMPLETE = 'PICKUP_NOT_COMPLETE';

  // Agreed names:
  static readonly CUSTOMER_STATUS_WAITING_CONFIRMATION = 'WAITING_CONFIRMATION';
  static readonly CUSTOMER_STATUS_PARTIALLY_SHIPPED = 'PARTIALLY_SHIPPED';
  static readonly CUSTOMER_STATUS_ORDER_CONFIRMED = 'ORDER_CONFIRMED';
  static readonly CUSTOMER_STATUS_SHIPPED_TO_HOME = 'SHIPPED_TO_HOME';
  static readonly CUSTOMER_STATUS_PAYMENT_NOT_RECEIVED = 'PAYMENT_NOT_RECEIVED';
  static readonly CUSTOMER_STATUS_PARTIALLY_SHIPPED_TO_STORE = 'PARTIALLY_SHIPPED_TO_STORE';
  static readonly CUSTOMER_STATUS_READY_FOR_PICKUP = 'READY_FOR_PICKUP';
  static readonly CUSTOMER_STATUS_CANCELED = 'CANCELED';
  static readonly CUSTOMER_STATUS_SHIPPED_TO_PICKUP_POINT = 'SHIPPED_TO_PICKUP_POINT';

  declare price: Price;
  declare auth: HybrisAuth;
  declare entries: OrderEntries;
  declare consignments: OrderConsignmentEntries;
  declare invoices: Invoices;
  declare trackings: Trackings;
  /** What the shopper can choose from, once an answer has brought it. */
  declare selfCancelReasons: CancelReason[];
  declare selfReturnReasons: ReturnReason[];

  preinitialize(_attributes?: object, { auth = context.auth }: OrderOptions = {}) {
    this.idAttribute = 'code';
    this.auth = auth;
  }

  defaults() {
    return {
      code: undefined!,
      selfCancel: false,
      selfReturnable: false,
      bookingLink: null,
      digitalReceipt: false,
      loyaltyDiscount: { currencyIso: 'EUR', value: 0 },
    };
  }

  onInit() {
    const owner = { parent: this };
    const user = (this.collection as unknown as Orders | undefined)?.parent;
    this.entries ??= new OrderEntries([], owner);
    this.consignments ??= new OrderConsignmentEntries();
    this.invoices ??= new Invoices([], owner);
    this.trackings ??= new Trackings([], { ...owner, user });
    this.selfCancelReasons ??= [];
    this.selfReturnReasons ??= [];
    if (!this.price) this.initPrice(this.attributes, 'order');
  }

  url() {
    const user = this.auth.isLoggedIn() ? this.auth.userId! : env.API_USER_ANONYMOUS;
    return this.composeUrl(user);
  }

  params() {
    return { fields: 'FULL' };
  }

  parse(answer: OrderAnswer, options: Backbone.Parseable & { collection?: object } = {}) {
    if (!isRecord(answer)) return undefined!;
    super.parse(answer, options);
    const { selfCancelReasons, selfReturnReasons, ...outside } = forgetNulls(answer);
    const record = isRecord(outside.order) ? outside.order : outside;
    const { entries, consignments, ...attributes } = record;
    this.initPrice(record, 'order');
    if (options.collection) return attributes as OrderAttributes;

    if (Array.isArray(selfCancelReasons)) this.selfCancelReasons = selfCancelReasons;
    if (Array.isArray(selfReturnReasons)) this.selfReturnReasons = selfReturnReasons;
    if (entries) this.entries.add(listPurchases(entries), { parse: true });
    else this.entries.reset();
    if (consignments) this.consignments.add(consignments, { parse: true });
    else this.consignments.reset();
    this.invoices.reset((outside.orderInvoices ?? []).map((number, id) => ({ id, number })));
    return attributes as OrderAttributes;
  }

  /** Reads the order and then where its parcels are. It tells of its change once, after both. */
  fetch({ selfCancel, selfReturnable, success, error, ...options }: OrderFetchOptions = {}) {
    return super.fetch({
      ...options,
      silent: true,
      data: { ...(selfCancel && { selfCancel }), ...(selfReturnable && { selfReturnable }) },
      success: (_order, _answer, orderOptions) => {
        this.trackings.fetch({
          network: `trackings:${this.get('code')}`,
          reset: true,
          success: () => {
            this.trigger('change', this);
            success?.(this);
          },
          error: (_trackings, failure) => {
            this.trigger('change', this);
            error?.(this, failure, orderOptions);
          },
        });
      },
      error: (_order, failure, orderOptions) => error?.(this, failure, orderOptions),
    });
  }

  /** An order that nobody has paid was made, but not placed. */
  getDate() {
    return this.get('placed') ?? this.get('created');
  }

  isShippedToStore() {
    return this.hasStatus(Order.STATUS_SHIPPED_TO_STORE);
  }

  /** Agreed name. */
  isShipped() {
    return this.hasStatus(Order.STATUS_SHIPPED);
  }

  /** Agreed name. */
  isCanceled() {
    return this.hasStatus(Order.STATUS_CANCELLED);
  }

  isDeliveryModePickUpStore() {
    const deliveryMode = this.get('deliveryMode');
    return deliveryMode ? deliveryMode.code === 'RitiroInNegozio' : this.isShippedToStore();
  }

  isOlderThan(days?: number) {
    const created = parseISO(this.get('created') ?? '');
    return isValid(created) && new Date() > addDays(created, Number(days) || 10);
  }

  isPassedTimeForInStoreOrder() {
    return this.isOlderThan(10);
  }

  /** Whether its documents are invoices: otherwise they are digital receipts. */
  hasInvoice() {
    return !this.get('digitalReceipt');
  }

  /** Whether the shopper can have it brought to the car. */
  enableForClickAndDrive() {
    const { customerStatus, paymentMode, deliveryStore } = this.attributes;
    return (
      this.isDeliveryModePickUpStore() &&
      customerStatus === Order.CUSTOMER_STATUS_READY_FOR_PICKUP &&
      isRecord(paymentMode) &&
      paymentMode.code !== env.PAYMENT_METHODS.IN_STORE &&
      Boolean(deliveryStore?.features?.some(({ key }) => key === 'ClickAndDrive'))
    );
  }

  enableBooking() {
    return Boolean(this.get('bookingLink'));
  }

  /** The address of one of its documents. It holds the shopper's token: it must not leave the app. */
  openOpenPDFUrl(index: number) {
    const { authToken = '', userId = '' } = context.auth;
    const token = encodeURIComponent(authToken);
    return `${this.composeUrl(userId)}/invoice/${index}?access_token=${token}`;
  }

  getFileName() {
    return `${slugify(this.get('code'))}.pdf`;
  }

  private hasStatus(status: string) {
    return this.get('status')?.toUpperCase() === status;
  }

  private composeUrl(user: string) {
    const path = `users/${encodeSegment(user)}/orders/${encodeSegment(this.get('code'))}`;
    return `${this.composeBaseURL()}/${path}`;
  }
}

/** Any field may be missing, and the server may send null for it. */
function forgetNulls<Value>(value: Value): Value {
  if (Array.isArray(value)) return value.filter(item => item !== null).map(forgetNulls) as Value;
  if (!isRecord(value)) return (value ?? undefined) as Value;
  const fields = Object.entries(value).map(([name, field]) => [name, forgetNulls(field)]);
  return Object.fromEntries(fields);
}
