import { __, AppModel, type Backbone, context, type SyncHandlers, unlessDone } from '#framework';
import {
  type FieldCheck,
  findAddressProblem,
  findErrors,
  findNameProblem,
  findTaxCodeProblem,
  isAlphanumeric,
  isEmail,
} from '#shell';
import { findPhoneLengthProblem, isNumeric } from '../../account/models/profileChecks';
import type { User } from '../../account/models/User';
import type { Addresses } from './Addresses';
import { tidyPlace } from './tidyPlace';

export type AddressType = 'shipping' | 'billing';

export interface AddressAttributes {
  addressId?: string;
  /** Who gets the parcel. */
  firstName?: string;
  lastName?: string;
  /** Who gets the invoice: a person or a company. */
  companyName?: string;
  /** The fiscal code of a person, or the VAT number of a company. */
  taxCode: string | null;
  vatCode: string | null;
  /** How a company gets its invoices: by certified e-mail, or by the seven letters of its inbox. */
  emailPec?: string;
  codDestinatario?: string;
  phone?: string;
  /** The province by its two letters, and by its name. */
  district?: string;
  districtName?: string;
  town?: string;
  streetName?: string;
  streetNumber?: string;
  postalCode?: string;
  /** "Presso ...": at whose door. */
  note?: string;
  line1?: string;
  line2?: string;
  /** "Italia" in the app and "it" on the server. */
  countryIso: string;
  /** The shopper's first choice among those of its type. */
  defaultAddress: boolean;
  shippingAddress: boolean;
  billingAddress: boolean;

  // What the address service said when it was last asked:
  normalizeStatus?: 'NORMALIZED' | 'NOT_NORMALIZED' | 'ERROR';
  /** "0" for a part that it doesn't know. */
  egonCodeCity?: string;
  egonCodeCivic?: string;
  egonCodeDepartment?: string;
  egonCodeStreet?: string;
  /** Doubts about the number of the house. */
  warnings?: object[];
  isSanMarino?: 'true' | 'false';
}

interface AddressOptions {
  type?: AddressType;
  /** Whose it is: that of the signed-in shopper, unless given. */
  parent?: AppModel;
  /** The list that it belongs to, which knows both. */
  collection?: Addresses;
}

/** Which parts must be right. Those of its type, unless told otherwise. */
export interface AddressChecks {
  validateStreetNumber?: boolean;
  validatePhone?: boolean;
  validateTaxCode?: boolean;
  validateVatCode?: boolean;
}

/** What Italian invoices bear in place of a recipient code when the buyer has none. */
const noInbox = '0000000';

const placeFields = ['town', 'streetName', 'streetNumber', 'postalCode', 'note'] as const;
const typedFields = {
  shipping: ['firstName', 'lastName', 'phone', ...placeFields],
  billing: ['companyName', 'taxCode', 'vatCode', 'emailPec', 'codDestinatario', ...placeFields],
} as const;

const missing = 'Campo obbligatorio';
const needsTaxCode = 'Il codice fiscale o la partita IVA deve essere specificato!';
const needsInbox =
  'La PEC e/o il Codice destinatario sono obbligatori nel caso si inserisca la P.IVA';

/** An address of the shopper, for parcels or for invoices, with the Italian rules. */
export class Address extends AppModel<AddressAttributes> {
  declare typeModel?: AddressType;
  declare parent: AppModel;

  preinitialize(_attributes?: object, { type, parent, collection }: AddressOptions = {}) {
    this.idAttribute = 'addressId';
    this.typeModel = type ?? collection?.type;
    this.parent = parent ?? collection?.parent ?? context.user!;
  }

  defaults() {
    return {
      defaultAddress: false,
      billingAddress: false,
      shippingAddress: false,
      vatCode: null,
      taxCode: null,
      countryIso: 'Italia',
    };
  }

  url() {
    return (this.parent as User).getResourceUrl(`${this.typeModel}address`);
  }

  params() {
    return { fields: 'FULL' };
  }

  sync(method: string, address: this, options: SyncHandlers) {
    if (method === 'read') return super.sync(method, address, options);
    if (method === 'delete') {
      const url = (this.parent as User).getResourceUrl('removeAddress');
      const book = this.getBook();
      const request = book ? unlessDone(options, () => book.isGone(this)) : options;
      return super.sync('create', address, { url, attrs: this.toJSON(), ...request });
    }
    const vatCode = this.get('vatCode')?.toUpperCase() ?? null;
    this.set({ vatCode, countryIso: 'it' }, { silent: true });
    const list = this.collection as object as Addresses | undefined;
    const request = this.isNew() ? this.addOnce(options) : options;
    return super.sync('create', address, { url: (list ?? this).url(), ...request });
  }

  /**
   * A new address stands in its book once, whatever became of the answer: that may be lost, or the
   * browser has sent the address twice.
   */
  private addOnce(options: SyncHandlers) {
    const book = this.getBook();
    if (!book) return options;
    const text = this.getTypedText(); // a record that waits for the server holds it only now
    const findOut = async (answer?: unknown) => {
      const saved = await book.findSaved(text);
      const messages = [{ message: __("L'indirizzo è stato salvato") }];
      return saved && { messages, ...(answer as object | null), ...saved };
    };
    const success = async (answer: unknown) =>
      options.success((await findOut(answer).catch(() => undefined)) ?? answer);
    return { ...unlessDone(options, findOut), success };
  }

  /** All addresses of the shopper like this one. A cart has none. */
  private getBook(): Addresses | undefined {
    const { shippingAddresses, billingAddresses } = this.parent as User;
    return this.typeModel === 'billing' ? billingAddresses : shippingAddresses;
  }

  /** All that a shopper has typed, to know it again among the addresses of the server. */
  getTypedText() {
    const fields = typedFields[this.typeModel ?? 'shipping'];
    const texts = fields.map(field => String(this.get(field) ?? '').trim());
    return texts.join('\n').toLowerCase();
  }

  /** What the server says beside a saved address is no part of it. */
  parse(answer: Partial<AddressAttributes> & { messages?: object[] }) {
    const { messages: _, ...record } = answer ?? {};
    this.typeModel ??= record.billingAddress ? 'billing' : 'shipping';
    return record.countryIso === 'it' ? { ...record, countryIso: 'Italia' } : record;
  }

  set<Name extends keyof AddressAttributes & string>(
    first: Name | Partial<AddressAttributes>,
    second?: AddressAttributes[Name] | Backbone.ModelSetOptions,
    options?: Backbone.ModelSetOptions,
  ) {
    return super.set(typeof first === 'object' ? tidyPlace(first) : first, second, options);
  }

  validate(address: Partial<AddressAttributes>, checks: AddressChecks = {}) {
    const isShipping = this.typeModel === 'shipping';
    const isBilling = this.typeModel === 'billing';
    const {
      validateStreetNumber = true,
      validatePhone = isShipping,
      validateTaxCode = isBilling,
      validateVatCode = isBilling,
    } = checks;
    const { streetNumber, postalCode } = address;
    return findErrors([
      ...(isShipping ? checkRecipient(address, validateTaxCode) : []),
      ...(isBilling ? checkInvoice(address, validateTaxCode, validateVatCode) : []),
      ...(validatePhone ? checkPhone(address.phone) : []),
      ...(['districtName', 'town', 'streetName'] as const).map<FieldCheck>(field => [
        field,
        !address[field] && missing,
        findAddressProblem(address[field]),
      ]),
      [
        'streetNumber',
        !streetNumber && validateStreetNumber && missing,
        !isStreetNumber(streetNumber) && 'Formato numero civico non valido!',
      ],
      [
        'postalCode',
        !postalCode && missing,
        postalCode?.length !== 5 && 'Lunghezza del campo diversa da 5',
        !isNumeric(postalCode) && 'Il campo deve essere solo numerico',
      ],
    ]);
  }

  /** A copy; with its list it is saved where the original is. */
  clone(withCollection = false) {
    const Copy = this.constructor as new (attributes: object, options: object) => this;
    const { typeModel: type, parent, collection } = this;
    return new Copy(this.attributes, { type, parent, ...(withCollection && { collection }) });
  }

  /** All but what makes it this record among those of its shopper. */
  getPlace() {
    const {
      addressId: _id,
      defaultAddress: _default,
      shippingAddress: _shipping,
      billingAddress: _billing,
      ...place
    } = this.attributes;
    return place;
  }

  /** For a form that takes a VAT number, but neither of the two ways to deliver the invoice. */
  completeInbox() {
    const { vatCode, emailPec, codDestinatario } = this.attributes;
    return vatCode && !emailPec && !codDestinatario ? this.set('codDestinatario', noInbox) : this;
  }

  blockerError() {
    return ['postalCode', 'districtName', 'town'].map(field => ({ field, message: '' }));
  }

  isDefault() {
    return this.get('defaultAddress');
  }

  /** Agreed name. */
  isShipping() {
    return this.get('shippingAddress');
  }

  isBilling() {
    return this.get('billingAddress');
  }

  /** Whether something is missing without which nothing would arrive. */
  isEmpty() {
    const names = this.isBilling()
      ? (['companyName'] as const)
      : (['firstName', 'lastName'] as const);
    const place = ['streetName', 'streetNumber', 'postalCode', 'town', 'districtName'] as const;
    return [...names, ...place].some(name => !this.get(name));
  }
}

/** Such as "12/B". */
export function isStreetNumber(text: string | null | undefined) {
  return /^[a-z\d /-]+$/i.test(text?.trim() ?? '');
}

function checkRecipient(address: Partial<AddressAttributes>, validateTaxCode: boolean) {
  const { firstName, lastName, taxCode } = address;
  const checks: FieldCheck[] = [
    ['firstName', !firstName && missing, findNameProblem(firstName)],
    ['lastName', !lastName && missing, findNameProblem(lastName)],
  ];
  if (!validateTaxCode) return checks;
  const isPersonal = taxCode?.length === 16;
  return [
    ...checks,
    [
      'taxCode',
      !taxCode && missing,
      !isPersonal && 'Il codice fiscale deve avere necessariamente 16 caratteri',
      findTaxCodeProblem(taxCode),
    ] as FieldCheck,
  ];
}

function checkInvoice(
  address: Partial<AddressAttributes>,
  validateTaxCode: boolean,
  validateVatCode: boolean,
): FieldCheck[] {
  const { companyName, emailPec, codDestinatario, taxCode, vatCode } = address;
  const lacksInbox = vatCode && !emailPec && !codDestinatario && needsInbox;
  const lacksTaxCode = !taxCode && !vatCode && needsTaxCode;
  return [
    ['companyName', !companyName?.trim() && 'La ragione sociale deve essere specificata!'],
    ['emailPec', lacksInbox, emailPec && !isEmail(emailPec) && 'Formato e-mail non valido'],
    [
      'codDestinatario',
      lacksInbox,
      codDestinatario &&
        !isAlphanumeric(codDestinatario) &&
        'Campo di sole lettere e/o numeri, non deve contenere spazi.',
      codDestinatario && codDestinatario.length !== 7 && 'Deve essere di 7 caratteri',
    ],
    ['taxCode', validateTaxCode && (lacksTaxCode || (taxCode && findTaxCodeProblem(taxCode)))],
    [
      'vatCode',
      validateVatCode && lacksTaxCode,
      validateVatCode &&
        vatCode &&
        (vatCode.length < 11 || vatCode.length > 13) &&
        'La partita IVA deve avere necessariamente 11 caratteri',
    ],
    [
      'vatCode',
      validateVatCode &&
        vatCode &&
        !isAlphanumeric(vatCode) &&
        'La partita IVA deve contenere solo caratteri alfanumerici',
    ],
  ];
}

function checkPhone(phone: string | undefined): FieldCheck[] {
  if (!phone) return [['phone', 'Inserire numero valido']];
  return [
    ['phone', findPhoneLengthProblem(phone)],
    ['phone', !isNumeric(phone) && 'Il numero telefono può contenere solo numeri'],
  ];
}
