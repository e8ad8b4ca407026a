import { __, type AjaxError, type AppModel, ask, call, context, isAnswered } from '#framework';
import { credentialStore } from '#platform';
import { addDetails, type FieldError } from '#shell';
import { getUser } from '../../account/models/getUser';
import { Signup } from '../../account/models/Signup';
import type { User } from '../../account/models/User';
import type { UserAttributes } from '../../account/models/UserRecord';
import { type Agreement, ChangedCartError, isAsAgreed } from '../../cart/models/agreement';
import type { Cart } from '../../cart/models/Cart';
import { takeAll } from '../../cart/models/Operations';
import { Address, type AddressAttributes, type AddressType } from '../../profile/models/Address';
import { awaitDistricts } from '../../stores/models/loadDistricts';
import { createAddress } from './expressAnswers';
import { placeOrder, seeThrough, sendElsewhere } from './openOrder';
import type { PlaceOrder } from './PlaceOrder';

type WalletAddress = Pick<
  AddressAttributes,
  'countryIso' | 'district' | 'streetName' | 'streetNumber' | 'town' | 'postalCode'
> & { countryName?: string };

/** What the wallet tells when the shopper has agreed to pay. */
export interface WalletPayment {
  /** Signed by the wallet, for the payment gateway. */
  paymentData: string;
  transactionIdentifier?: string;
  contact?: { email: string; phone: string; isApplePay?: boolean };
  shippingAddress?: WalletAddress & Pick<AddressAttributes, 'firstName' | 'lastName' | 'phone'>;
  billingAddress?: WalletAddress & Pick<AddressAttributes, 'companyName'>;
  /** The fiscal code or VAT number, which the shopper types beside the button. */
  extraFields?: Partial<Pick<AddressAttributes, 'taxCode' | 'vatCode'>>;
  containsFGASProduct?: boolean;
  acceptFGAS?: boolean;
  /** What the sheet has shown last. */
  agreement?: Agreement;
}

export interface WalletAttempt {
  /** What has become of it: also after a failure, but for an order that the server has refused. */
  order?: PlaceOrder;
  /** The shopper had no profile or address that an order can use, and has those of the wallet now. */
  hasFilledProfile?: boolean;
}

const filled = 'Indirizzo e dati che hai dato ad Apple Pay restano nel tuo profilo.';

/** Where the wallet's sheet marks what is wrong. */
type Part = 'Payment data' | 'Shipping address' | 'Billing address' | 'Contact info';

class WalletError extends Error {
  constructor(
    part: Part,
    /** Tells the shopper more. */
    readonly details?: string,
  ) {
    super(part);
  }
}

const partOfAddress = { shipping: 'Shipping address', billing: 'Billing address' } as const;

const partOfField: Record<string, Part> = {
  email: 'Contact info',
  phone: 'Contact info',
  postalCode: 'Billing address',
  streetName: 'Billing address',
  streetNumber: 'Billing address',
  district: 'Billing address',
  districtName: 'Billing address',
};

/** Those whose messages don't say what they are about. */
const fieldNames: Record<string, string> = {
  firstName: 'Nome',
  lastName: 'Cognome',
  phone: 'Telefono',
  districtName: 'Provincia',
  town: 'Città',
  streetName: 'Indirizzo',
  streetNumber: 'Numero civico',
  postalCode: 'CAP',
};

/** By e-mail address, until it has let the shopper in: an account may be made without an answer. */
const passwords = new Map<string, string>();

const PASSWORD_LENGTH = 8;
const passwordCharacters = 'abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789';

/** Orders what is in the cart, and pays it: just what the shopper has agreed to, or nothing. */
export async function buyByWallet(
  cart: Cart,
  {
    containsFGASProduct,
    acceptFGAS,
    agreement = cart.describeAgreement(),
    ...payment
  }: WalletPayment,
  attempt: WalletAttempt = {},
) {
  const { paymentMethodCode } = cart;
  const addresses = await prepareAccount(cart, payment, attempt);
  cart.setPaymentMethod(paymentMethodCode); // lost when the cart got its new owner
  const order = await cart.createOrder();
  attempt.order = order;
  await cart.prepareOrder(order);
  if (!paymentMethodCode) throw new Error('Non è stato specificato il metodo di pagamento.');
  order.set({
    condition: true,
    containsFGASProduct,
    acceptFGAS,
    paymentModeCode: paymentMethodCode,
    inStorePay: false,
  });
  try {
    await seeThrough(order, async () => {
      // Nothing in the app changes the cart from now on.
      if (!isAsAgreed(cart, agreement)) throw new ChangedCartError(cart);
      const send = (address: Address) =>
        sendElsewhere(order, address).catch(failure => blame(address, failure));
      await takeAll(addresses.map(send));
      await placeOrder(order, {}, { registerUser: true });
      await order.payByWallet(payment.paymentData);
    });
  } catch (failure) {
    if (!order.has('orderCode')) attempt.order = undefined;
    throw attempt.hasFilledProfile ? addDetails(failure, __(filled)) : failure;
  }
  credentialStore.set({ user_has_ordered: 'true' });
  await order.readReceipt();
  return order;
}

/**
 * Sees to it that the shopper is signed in, with a profile and addresses that an order can use. Who
 * has no account gets one. Answers the addresses that the wallet has told.
 */
export async function prepareAccount(
  cart: Cart,
  payment: WalletPayment | undefined,
  attempt: WalletAttempt = {},
) {
  if (isEmpty(payment)) throw new WalletError('Payment data');
  await awaitDistricts(); // the wallet names a province by its letters alone
  const { auth } = cart;
  if (auth.shouldRefreshToken()) await call(done => auth.getToken(done));
  if (!auth.authToken) await createAccount(cart, payment);
  else await getUser(auth);

  const user = context.user!;
  const read = (type: AddressType) =>
    ask(handlers => user[`${type}Address`].fetch({ ...handlers, network: `user:${type}Address` }));
  await takeAll([read('shipping'), read('billing')]);
  const records = [user, user.shippingAddress, user.billingAddress];
  const incomplete = records.filter(record => !record.isValid());
  await completeProfile(user, payment);
  const { billingAddress, extraFields, shippingAddress } = payment;
  const phone = shippingAddress?.phone || user.shippingAddress.get('phone');
  const addresses = [
    await takeAddress(user.shippingAddress, shippingAddress && { ...shippingAddress, phone }),
    await takeAddress(user.billingAddress, billingAddress && { ...extraFields, ...billingAddress }),
  ];
  attempt.hasFilledProfile = incomplete.some(record => record.isValid());
  return addresses.filter(address => address !== undefined);
}

async function createAccount(cart: Cart, payment: WalletPayment) {
  const { shippingAddress, billingAddress, extraFields, contact } = payment;
  checkAddress('shipping', shippingAddress, 'Shipping address');
  const invoice = !isEmpty(billingAddress) && { ...billingAddress, ...extraFields };
  checkAddress('billing', invoice || undefined, 'Billing address');
  if (isEmpty(contact)) throw new WalletError('Contact info');

  const { email, phone, isApplePay = false } = contact;
  const password = passwords.get(email) ?? createPassword();
  passwords.set(email, password);
  const account = new Signup({
    email,
    emailConfirmation: email,
    pwd: password,
    checkPwd: password,
    firstName: shippingAddress!.firstName,
    lastName: shippingAddress!.lastName,
    phone,
    isApplePay,
    ...(isApplePay && { birthDate: '1970-01-01' }),
  });
  const problem = findProblem(account);
  if (problem) {
    const isOfContact = ['email', 'phone'].includes(problem.field);
    throw new WalletError(isOfContact ? 'Contact info' : 'Shipping address', problem.message);
  }
  const [making] = await Promise.allSettled([ask(handlers => account.save(null, handlers))]);
  try {
    await signIn(cart, email, password); // only the answer may have got lost
  } catch (failure) {
    throw making.status === 'rejected' ? making.reason : failure;
  }
}

/**
 * The rest of the app hears of the sign-in only when this cart has its new owner: otherwise it could
 * join the one that the shopper had before, and be bought with it.
 */
async function signIn(cart: Cart, username: string, password: string) {
  const { auth } = cart;
  const delivery = cart.describeDelivery(); // as the sheet has shown it
  try {
    await call(done => auth.login({ username, password }, done, true));
    await cart.joinAccount(delivery);
  } finally {
    if (auth.authToken) {
      passwords.delete(username);
      // The shopper replaces it by one of their own, and is thanked for an order if there is one.
      credentialStore.set({ user_temp_password: password, user_has_ordered: undefined });
      auth.announceSignIn();
    }
  }
}

/** Fills in where the shopper lives, when the profile lacks something. */
async function completeProfile(user: User, { billingAddress, extraFields }: WalletPayment) {
  if (isEmpty(billingAddress) || user.isValid()) return;
  const changes = { ...extraFields, ...billingAddress } as Partial<UserAttributes>;
  const next = user.clone().set(changes);
  const problem = findProblem(next);
  if (problem) throw explainProfile(problem);
  try {
    await ask(handlers => user.save(next.attributes, { ...handlers, wait: true }));
  } catch (failure) {
    if (!isAnswered(failure)) throw failure;
    const { message, subject = '' } = getFirstError(failure);
    throw message ? explainProfile({ field: subject, message }) : new WalletError('Contact info');
  }
}

function explainProfile({ field, message }: FieldError) {
  return new WalletError(partOfField[field] ?? 'Shipping address', message);
}

/**
 * Gives the address of the wallet's sheet. Without one that of the shopper must do. Who has none yet
 * keeps the new one.
 */
async function takeAddress(own: Address, fields: Partial<AddressAttributes> | undefined) {
  const type = own.typeModel!;
  const { taxCode, vatCode, emailPec, codDestinatario } = own.attributes;
  const invoice = { taxCode, vatCode, emailPec, codDestinatario };
  const address = fields ? createAddress(type, { ...invoice, ...fields }).completeInbox() : own;
  const problem = findProblem(address);
  if (problem) throw new WalletError(partOfAddress[type], fields && problem.message);
  if (!fields) return undefined;
  if (!own.isValid()) {
    const place = address.getPlace();
    const saving = ask(handlers => own.save(place, { ...handlers, wait: true }));
    await saving.catch(failure => blame(address, failure));
  }
  return address;
}

/** What the server says against an address is marked on the sheet. */
function blame({ typeModel }: Address, failure: unknown): never {
  if (!isAnswered(failure)) throw failure;
  throw new WalletError(partOfAddress[typeModel!], getFirstError(failure).message);
}

function checkAddress(
  type: AddressType,
  fields: Partial<AddressAttributes> | undefined,
  part: Part,
) {
  if (isEmpty(fields)) throw new WalletError(part);
  const problem = findProblem(new Address(fields, { type }).completeInbox());
  if (problem) throw new WalletError(part, problem.message);
}

/** The sheet marks no field, so the message names it. */
function findProblem(record: AppModel): FieldError | undefined {
  if (record.isValid()) return undefined;
  const { field, message }: FieldError = record.validationError[0];
  const name = fieldNames[field];
  return { field, message: name ? `${__(name)}: ${message}` : message };
}

/** Each character is as likely as any other. */
function createPassword() {
  const { length } = passwordCharacters;
  const limit = 256 - (256 % length);
  let password = '';
  while (password.length < PASSWORD_LENGTH) {
    const [byte] = crypto.getRandomValues(new Uint8Array(1));
    if (byte! < limit) password += passwordCharacters[byte! % length];
  }
  return password;
}

function isEmpty(record: object | undefined): record is undefined {
  return !record || Object.keys(record).length === 0;
}

function getFirstError(failure: unknown) {
  const { errors = [] }: Partial<AjaxError> = (failure as JQuery.jqXHR)?.responseJSON ?? {};
  return errors[0] ?? ({} as Partial<(typeof errors)[number]>);
}
