import type { Money } from '../../catalogue/models/BaseProduct';
import type { Product } from '../../catalogue/models/Product';
import type { AddressAttributes } from '../../profile/models/Address';
import type { StoreRecord } from '../../stores/models/Store';

export interface PlaceOrderAttributes {
  paymentModeCode: string | null;
  /** The saved card that pays. */
  creditCardToken: string | null;
  /** The general conditions of sale are accepted. */
  condition: boolean;
  /** It holds an appliance that only a certified company may install, and the shopper knows. */
  containsFGASProduct: boolean;
  acceptFGAS: boolean;
  /** The shopper can get a digital receipt, or wants an invoice. */
  enableEReceipt: boolean;
  invoice: boolean;
  /** What the shopper agrees to, as markup. */
  purchaseConditionsText?: string;
  /** How an order that is collected can be paid: at the store's desk, or in the app. */
  inStorePay: boolean;
  webStorePay: boolean;
  /** Only carried along. */
  myBankCodeValue: string;
  grecaptcharesponse: string;
  flagRegistration?: boolean;
  analyticsServicesProducts?: PurchasedService[];

  // Told by the server
  orderCode?: string;
  paymentData?: PaymentData;
  maxSpendLoyaltyPointsForCart?: number;
  orderData?: OrderData;
  thankYouPageSubject?: string;
  thankYouPageAvailability?: string;
  thankYouPageText?: string;
  thankYouPageEmailText?: string;
  successfulAuthorization?: boolean;

  // A payment on the provider's own page
  returnUrl?: string;
  hostedCheckoutId?: string;
  RETURNMAC?: string;
  paymentId?: string;

  // A payment by the phone's wallet
  AdyenTransaction?: WalletTransaction;
  value?: string;
  verifyApplePayData?: Verification;
  pspReference?: string;
  resultCode?: string;
  authCode?: string;
  paymentAmount?: string;
  providerResponse?: string;
  merchantAccount?: string;

  // Who orders, as the server knows them or as an express purchase asks for
  firstName?: string;
  lastName?: string;
  phone?: string;
  shippingAddress?: Recipient;
  billingAddress?: Partial<AddressAttributes>;
  email?: string;
  /** Whether the PayPal address belongs to an account of the shop. */
  emailExists?: boolean;
  emailConfirmation?: string;
  flagBilling?: boolean;
  flagPrivacy?: boolean;
  flagFGas?: boolean;
  flagCessionThird?: string;
  flagMarketing?: string;
  flagProfilation?: string;
  birthDate?: string;
}

/** PayPal knows the e-mail address too. */
export type Recipient = Partial<AddressAttributes> & { email?: string };

interface PaymentData {
  /** The provider's page. */
  postUrl?: string;
  /** Become fields of their own. */
  parameters?: { key: string; value: string }[];
  [field: string]: unknown;
}

export interface WalletTransaction {
  currency: string;
  /** In euro. */
  amount: number;
  /** The code of the order. */
  reference?: string;
  /** What the wallet has signed. */
  paymentData?: string;
}

interface Verification {
  pspReference?: string;
  resultCode?: string;
  authCode?: string;
}

/** The order as it was placed. */
export interface OrderData {
  code?: string;
  created?: string;
  /** Who has ordered: their name, and their e-mail address. */
  user?: { name?: string; uid?: string };
  deliveryAddress?: OrderAddress;
  paymentAddress?: OrderAddress;
  entries?: OrderedLine[];
  onlyPreorderEntries?: boolean;
  /** There is a digital receipt, and no invoice. */
  digitalReceipt?: boolean;
  totalPrice?: Money;
  totalTax?: Money;
  subTotal?: Money;
  loyaltyDiscount?: Money;
  orderDiscounts?: Money;
  deliveryCost?: Money;
  deliveryMode?: { code: string };
  deliveryStore?: StoreRecord & { description?: string };
}

export interface OrderAddress {
  companyName?: string;
  company?: string;
  firstName?: string;
  lastName?: string;
  line1?: string;
  line2?: string;
  postalCode?: string;
  town?: string;
  district?: string;
}

export interface OrderedLine {
  product: Partial<Product['attributes']> & { price?: Money };
  quantity: number;
  basePrice?: Money;
  totalPrice?: Money;
  totalServicesPrice?: Money;
  leadTimeMax?: string;
}

export interface PurchasedService {
  code: string;
  name: string;
  mainCategory_it?: string;
  originalValue: number;
  quantity: number;
}
