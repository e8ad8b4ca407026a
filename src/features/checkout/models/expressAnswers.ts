/*
 * Turns the flat values of one form into address and account records, lets each record validate
 * itself, and gathers every problem in one list under the form's own field names. Errors and
 * answers come back together, and the answers are filled in even when there are errors, so a
 * caller has to look at the errors first.
 */
import { __, context, type FieldError, type FormValues } from '#framework';
import { Signup, type SignupAttributes } from '../../account/models/Signup';
import { Address, type AddressAttributes, type AddressChecks } from '../../profile/models/Address';
import { addPrefix, readPart } from '../../profile/models/fieldNames';
import type { PlaceOrder } from './PlaceOrder';
import type { Recipient } from './PlaceOrderRecord';

/** What the order takes over once everything is right. */
export interface ExpressAnswers {
  shippingAddress: Recipient;
  /** Only with an invoice. */
  billingAddress?: Partial<AddressAttributes>;
  /** The account that a guest wants. */
  signup?: Signup;
}

/** What the form calls the fields of an account. */
const renamed: Record<string, string> = { pwd: 'password', checkPwd: 'passwordConfirmation' };

/** Checks all that the shopper has told to confirm an order that PayPal has approved. */
export function checkAnswers(order: PlaceOrder, values: FormValues) {
  const errors: FieldError[] = [];
  const check = (prefix: string, record: Address | Signup, options?: AddressChecks) => {
    if (record.isValid(options)) return;
    // One error or a list of them, flattened so that both take the same path.
    const problems: FieldError[] = [record.validationError].flat();
    for (const { field, message } of problems) {
      errors.push({ field: addPrefix(prefix, renamed[field] ?? field), message });
    }
  };

  // The number already known to the order is only a fallback: a `streetNumber` from the form is
  // spread later and wins.
  const { streetNumber } = order.get('shippingAddress') ?? {};
  const shipping = createAddress('shipping', {
    ...(streetNumber && { streetNumber }),
    ...readPart(values, 'shipping'),
  });
  check('shipping', shipping, {
    validateStreetNumber: false,
    validatePhone: true,
    validateTaxCode: true,
  });
  // Built in any case, but checked and handed over only when `ckBillingAddress` is set.
  const billing = createAddress('billing', readPart(values, 'billing'));
  if (values.ckBillingAddress) check('billing', billing);

  const signup = values.flagRegistration ? createSignup(values) : undefined;
  if (signup) {
    check('signUp', signup);
    // Both changes must follow the check, which sees the tax code and a `flagPrivacy` of "true" or
    // "false".
    signup.unset('taxCode');
    signup.set('flagPrivacy', values.flagPrivacy ? 'enabled' : 'disabled');
  }

  if (order.get('containsFGASProduct') && !values.acceptFGAS) {
    const message = __("È necessario accettare le condizioni per l'installazione");
    errors.push({ field: 'flagFGas', message });
  }
  if (!values.flagPrivacy) {
    errors.push({
      field: 'flagPrivacy',
      message: __('Le condizioni di vendita sono obbligatorie'),
    });
  }
  const answers: ExpressAnswers = {
    shippingAddress: shipping.toJSON(),
    billingAddress: values.ckBillingAddress ? billing.toJSON() : undefined,
    signup,
  };
  return { errors, answers };
}

export function createAddress(type: 'shipping' | 'billing', record: object) {
  const { user } = context;
  // Spread first, so that a record can't override the country or the flag of its type.
  const attributes = { ...record, [`${type}Address`]: true, countryIso: 'it' };
  return new Address(attributes as Partial<AddressAttributes>, { type, parent: user });
}

function createSignup(values: FormValues) {
  const { firstName, lastName, phone, taxCode } = readPart(values, 'shipping');
  const { password, passwordConfirmation, ...account } = readPart(values, 'signUp');
  // The account's own fields come after the four of the shipping address and replace any of the
  // same name.
  return new Signup({
    firstName,
    lastName,
    phone,
    taxCode,
    ...account,
    pwd: password,
    checkPwd: passwordConfirmation,
    flagPrivacy: String(Boolean(values.flagPrivacy)),
  } as Partial<SignupAttributes> as SignupAttributes);
}
