import { __, ask, call, context, type FormValues, type Model, pubsub } from '#framework';
import { coverApp, whileBusy } from '#shell';
import type { User } from '../../account/models/User';
import type { UserAttributes } from '../../account/models/UserRecord';
import { prepareAddressHelp } from '../controllers/prepareAddressHelp';
import { Address } from '../models/Address';
import type { AddressSuggestion } from '../models/EgonAddresses';
import { addPrefix, readPart } from '../models/fieldNames';
import { readHome, readPerson } from '../models/home';
import { normalizeAddress } from '../models/normalizeAddress';
import { addDistrict } from '../models/tidyPlace';
import { EditorPage, type EditorPageOptions } from './EditorPage';
import { EgonAddressesSuggestionsPage } from './EgonAddressesSuggestionsPage';
import { FormUserDataView, type PlaceNumber } from './FormUserDataView';

type Next = (error?: unknown) => void;

interface FullUserDataPageOptions extends EditorPageOptions<User> {
  /** What the opener still has to do before the page closes. */
  callbackAfterSave?(next: Next): void;
}

/** What the shopper does about an address that nobody knows. */
type Choice = 'take' | 'keep' | 'begin';

/** What an order needs beside the shopper's own data. */
interface OrderAddresses {
  shipping: Address;
  /** None when the receipt is digital. */
  billing?: Address;
  /** Whether parcels go elsewhere than to the shopper's home. */
  isSentElsewhere: boolean;
  isInvoicedElsewhere: boolean;
}

/** Completes what an order needs to know of the signed-in shopper. */
export class FullUserDataPage extends EditorPage<User> {
  declare options: FullUserDataPageOptions;
  declare model: User;

  private form: FormUserDataView;
  /** The last question about an address. An earlier one gets no answer. */
  private question?: { address: Model; answer(choice: Choice): void };

  constructor(options: FullUserDataPageOptions) {
    super(options, __('Dati personali'));
    prepareAddressHelp();
    this.enableSave();
    this.form = new FormUserDataView({ model: this.model });
    this.addSubView('form', this.form);
    this.listenTo(this.form, 'submit', this.onSubmitForm);

    const answer = (address: Model, choice: Choice) => {
      if (address === this.question?.address) this.question.answer(choice);
    };
    this.listenTo(pubsub, 'full-user-data-page:saveSuggestionAddress', address =>
      answer(address, 'take'),
    );
    this.listenTo(pubsub, 'full-user-data-page:saveCurrentAddress', address =>
      answer(address, 'keep'),
    );
    this.listenTo(pubsub, 'full-user-data-page:newAddress', (_options, address) =>
      answer(address, 'begin'),
    );
  }

  onSave() {
    this.form.submit();
  }

  async onSubmitForm(values: FormValues) {
    const { model } = this;
    this.closeKeyboard();
    model.set(readUser(values));
    if (!model.isValid()) return;
    const addresses = this.readAddresses(values);
    const { shipping, billing, isSentElsewhere, isInvoicedElsewhere } = addresses;
    if (!this.isValid(shipping, isSentElsewhere ? 'shipping' : '')) return;
    if (billing && !this.isValid(billing, isInvoicedElsewhere ? 'billing' : '')) return;

    if (!(await this.check(model, 'first'))) return;
    if (isSentElsewhere && !(await this.check(shipping, 'second'))) return;
    // The service may have corrected where the shopper lives.
    const home = readHome(model);
    if (!isSentElsewhere) shipping.set(home);
    if (!isInvoicedElsewhere) billing?.set(home);
    const loss = __('le modifiche non sono state salvate');
    if (!(await whileBusy(this.saveAddresses(addresses), { loss }))) return;
    pubsub.trigger('notify', __('I tuoi dati sono stati salvati!'));
    this.close();
  }

  /** Parcels and invoice go to the shopper's home, unless the form says otherwise. */
  private readAddresses(values: FormValues): OrderAddresses {
    const { model, options } = this;
    const { firstName, lastName, phone, taxCode } = readPerson(model);
    const isSentElsewhere = Boolean(values.ckShippingAddress);
    const isInvoicedElsewhere = Boolean(values.ckBillingAddress);
    const home = { ...readHome(model), taxCode };

    const shipping = model.shippingAddress.clone().set({
      ...(isSentElsewhere
        ? { ...addDistrict(readPart(values, 'shipping')), taxCode }
        : { ...home, firstName, lastName, phone }),
      shippingAddress: true,
    });
    if (context.configuration.digitalReceipt()) {
      return { shipping, isSentElsewhere, isInvoicedElsewhere };
    }
    const { emailPec, codDestinatario } = options.originalModel.billingAddress.attributes;
    const billing = model.billingAddress.clone().set({
      ...(isInvoicedElsewhere
        ? { emailPec, codDestinatario, ...readPart(values, 'billing') }
        : { ...home, companyName: `${firstName} ${lastName}` }),
      billingAddress: true,
    });
    billing.completeInbox();
    return { shipping, billing, isSentElsewhere, isInvoicedElsewhere };
  }

  /** Marks what is wrong where it was typed. */
  private isValid(address: Address, prefix: string) {
    const errors = address.validate(address.attributes);
    if (!errors) return true;
    const validationError = errors.map(({ field, message }) => ({
      field: addPrefix(prefix, field),
      message,
    }));
    this.form.onInvalid({ validationError } as Model);
    return false;
  }

  /** Whether a place can be used: as it is, corrected, or because the shopper insists. */
  private async check(address: User | Address, form: PlaceNumber): Promise<boolean> {
    const { next, changes, suggestions } = await coverApp(normalizeAddress(address.attributes));
    (address as Address).set(changes);
    if (next === 'refuse') {
      const prefix = form === 'second' ? 'shipping' : '';
      const errors = address
        .blockerError()
        .map(error => ({ ...error, field: addPrefix(prefix, error.field) }));
      pubsub.trigger('full-user-data-page:blockerError', { errors, form }, this.model);
      return false;
    }
    this.form.showPlace(form, address.attributes);
    if (next === 'use') return true;

    const choice = await this.showEgonSuggestions(address, suggestions);
    if (choice === 'begin') {
      this.form.showPlace(form);
      return false;
    }
    this.form.showPlace(form, address.attributes);
    return choice === 'keep' || this.check(address, form);
  }

  private showEgonSuggestions(address: Model, suggestions?: AddressSuggestion[]) {
    const { state, isSmartphone, options } = this;
    const page = new EgonAddressesSuggestionsPage({
      state,
      model: address,
      suggestions,
      customTrigger: 'full-user-data-page',
      layout: options.layout,
      swipeBack: isSmartphone,
    });
    this.viewstack.pushView(page, { animated: true });
    return new Promise<Choice>(answer => {
      this.question = { address, answer };
    });
  }

  /** One after the other: what was saved before a failure stays saved. */
  private async saveAddresses({ shipping, billing, isSentElsewhere }: OrderAddresses) {
    const { model } = this;
    const { originalModel: user, callbackAfterSave } = this.options;
    await save(model);
    await save(shipping);
    if (billing) await save(billing);
    await ask(handlers => user.fetch(handlers));
    await ask(handlers => user.loadShippingAddress(handlers));
    if (billing) await ask(handlers => user.loadBillingAddress(handlers));
    if (callbackAfterSave) await call(callbackAfterSave);
    if (isSentElsewhere) await this.addHome();
    return true;
  }

  /** The shopper may want parcels there the next time. */
  private async addHome() {
    const { model, options } = this;
    const { shippingAddresses } = options.originalModel;
    const home = new Address(
      { ...readHome(model), ...readPerson(model), shippingAddress: true },
      { type: 'shipping', collection: shippingAddresses },
    );
    await save(home);
    shippingAddresses.add(home);
  }
}

/** A record that isn't valid is never sent: the shopper hears what is wrong with it. */
async function save(record: User | Address) {
  if (!record.isValid()) throw new Error(record.validationError[0].message);
  await ask(handlers => (record as Model).save(null, handlers));
}

/** What the form says of the shopper and of their home. */
function readUser(values: FormValues) {
  const isOfUser = ([name]: [string, unknown]) => !/^(shipping|billing|ck)/.test(name);
  const record: Partial<UserAttributes> = Object.fromEntries(
    Object.entries(values).filter(isOfUser),
  );
  return addDistrict(record);
}
