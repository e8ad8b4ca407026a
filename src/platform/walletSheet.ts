/** How a summary ends: its last line is what the shopper pays. In euro. */
export interface WalletLine {
  label: string;
  amount: number;
}

export interface WalletShippingMethod extends WalletLine {
  identifier: string;
  detail: string;
}

export interface WalletRequest {
  merchantIdentifier: string;
  currencyCode: string;
  countryCode: string;
  items: WalletLine[];
  enableShippingMethods: boolean;
  shippingMethods: WalletShippingMethod[];
  /** Which addresses the sheet must ask for, such as "none" or "all". */
  billingAddressRequirement: string;
  shippingAddressRequirement: string;
  shippingType: string;
}

type Part =
  | 'NameFirst'
  | 'NameLast'
  | 'Country'
  | 'ISOCountryCode'
  | 'AddressState'
  | 'AddressStreet'
  | 'AddressCity'
  | 'PostalCode';

/** What the shopper has agreed to. The sheet may leave out whatever it wasn't asked for. */
export interface WalletResult
  extends Partial<Record<`billing${Part}` | `shipping${Part}`, string>> {
  transactionIdentifier?: string;
  /** Signed, for the payment gateway. */
  paymentData?: string;
  shippingEmailAddress?: string;
  shippingPhone?: string;
}

export interface WalletEvent {
  event: string;
  identifier?: string;
}

/** The phone's own wallet, which asks the shopper for a payment. */
export interface WalletSheet {
  canMakePayments(): Promise<{ code: string }>;
  /** Fails with "Payment not completed." when the shopper closes the sheet. It stays open until then. */
  makePaymentRequest(
    request: WalletRequest,
    onEvent: (event: WalletEvent) => void,
  ): Promise<WalletResult>;
  /** Closes the sheet, which tells the shopper how it went. */
  completeLastTransaction(status: string): Promise<unknown>;
  completeLastSelectShippingMethod(status: string, items: WalletLine[]): Promise<unknown>;
}
