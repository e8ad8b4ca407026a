/*
 * Draws the last step of an express checkout as one of two screens: a confirmation form, or a
 * refusal when the shipping address is foreign or incomplete. That choice is settled once, while
 * the form is built, and read through canBuy. The constructor creates the fields and fills them
 * from the address and the signed-in user; after that, opening a tab or asking for an invoice
 * changes a private field and renders the whole template again. On submit, the raw values are
 * completed with those that fixed or shared fields stand for, and the listening page checks them.
 */
import { html, type TemplateResult } from 'lit-html';
import {
  __,
  context,
  type FormValues,
  type FormViewOptions,
  PasswordField,
  type TextField,
  type TextFieldOptions,
} from '#framework';
import {
  DoubleLabelCheckboxField,
  isForeignCountries,
  openPrivacyNotice,
  openTermsOfSale,
} from '#shell';
import {
  createRegistrationConsent,
  explainSecurity,
  registrationConsents,
  writeConsents,
} from '../../account';
import { DistrictField, ProfileFormView } from '../../profile';
import type { Address } from '../../profile/models/Address';
import { addPrefix } from '../../profile/models/fieldNames';
import { installationCommitment } from '../models/installationCommitment';
import type { PlaceOrder } from '../models/PlaceOrder';
import {
  billingFields,
  newPassword,
  newPasswordAgain,
  shippingFields,
  signInFields,
  signUpFields,
} from './expressFields';
import './FormExpressCheckout.css';

interface FormExpressCheckoutOptions extends FormViewOptions<PlaceOrder> {
  model: PlaceOrder;
  /** The one chosen at PayPal. */
  shippingAddress: Address;
}

/**
 * Names the account tab that is open. The same value decides at submit whether a guest registers.
 */
type Section = 'signin' | 'signup';

/** Whose words the retailer has for each choice. */
const consents = [
  ['signUpFlagMarketing', 'flagPrivacy'],
  ['signUpFlagProfilation', 'flagProfilation'],
  ['signUpFlagCessionThirdPart', 'flagCessionThirdPart'],
] as const;

/**
 * Shared by both refusals: the foreign one appends it to its last paragraph, the incomplete one
 * shows it alone.
 */
const refund =
  'Potresti aver ricevuto un messaggio di autorizzazione di pagamento dalla tua banca; ti informiamo che l’autorizzazione verrà automaticamente annullata.';

interface Confirmation {
  shipping: HTMLElement[];
  invoiceBox: HTMLElement;
  /**
   * Hides or shows the invoice section. Its fields are drawn either way, so what was typed
   * survives unticking the box.
   */
  wantsInvoice: boolean;
  invoice: HTMLElement[];
  /** Where a guest signs in, or registers. */
  account?: Account;
  /** To be accepted. */
  conditions: HTMLElement[];
}

interface Account {
  section: Section;
  signIn: HTMLElement[];
  signUp: HTMLElement[];
  /** What a new customer may allow. */
  choices: TemplateResult;
  onOpen(section: Section): void;
}

interface Refusal {
  /** Or else something is missing in the address. */
  isForeign: boolean;
  shipping: HTMLElement[];
  onClose(): void;
}

const confirmation = (screen: Confirmation) => html`
  <p>
    Gentile cliente,<br>in questa pagina puoi verificare l'indirizzo di spedizione scelto su
    Paypal. Per confermare l’ordine completa i dati di fatturazione e premi su “Continua”.
  </p>
  ${shippingSection(screen.shipping)}
  ${screen.invoiceBox}
  <section ?hidden=${!screen.wantsInvoice}>
    <h2>${__('Indirizzo di fatturazione')}</h2>
    ${screen.invoice}
  </section>
  ${screen.account && accountTabs(screen.account)}
  ${screen.conditions}
  <button class="main-action">${__('Continua')}</button>`;

const shippingSection = (fields: HTMLElement[]) => html`
  <section>
    <h2>${__('Indirizzo di spedizione')}</h2>
    ${fields}
  </section>`;

/**
 * Both sections stay in the document and only their hidden attribute changes, so switching tabs
 * loses no input. The tabs have type "button" because a plain button inside a form would submit
 * it.
 */
const accountTabs = ({ section, signIn, signUp, choices, onOpen }: Account) => {
  const tab = (name: Section, label: string) => html`
    <button
      type="button"
      role="tab"
      aria-selected=${section === name}
      @click=${() => onOpen(name)}
    >${label}</button>`;
  return html`
    <div class="tabs" role="tablist">
      ${tab('signin', __('Accedi'))} ${tab('signup', __('Registrati'))}
    </div>
    <section ?hidden=${section !== 'signin'}>
      <h2>${__('Accedi e conferma la prenotazione')}</h2>
      ${signIn}
    </section>
    <section ?hidden=${section !== 'signup'}>
      <h2>${__('Registrati e conferma la prenotazione')}</h2>
      ${signUp} ${choices}
    </section>`;
};

/**
 * A foreign address takes precedence over an incomplete one. The close button is a template used
 * twice, below the first paragraph and again below the address, so that it is within reach at
 * either end of a long page.
 */
const refusal = ({ isForeign, shipping, onClose }: Refusal) => {
  const close = html`
    <button type="button" class="main-action" @click=${onClose}>${__('Chiudi')}</button>`;
  return html`
    <div class="refusal">
      <i class="icon-close"></i>
      ${
        isForeign
          ? html`
            <p>
              Gentile cliente,<br>non è possibile completare l’acquisto perché hai selezionato un
              <b>indirizzo di spedizione estero</b> su PayPal.
            </p>
            ${close}
            <p>
              Ricordiamo che la spedizione può essere effettuata solo su territorio italiano; il
              pagamento e l’ordine saranno automaticamente annullati.<br>${refund}
            </p>`
          : html`
            <p>
              Gentile cliente,<br>non è possibile completare l’acquisto perché l’indirizzo di
              spedizione scelto su PayPal <b>non è completo</b>. Aggiorna l’indirizzo di spedizione
              su Paypal ed effettua un nuovo acquisto.
            </p>
            ${close}
            <p>${refund}</p>`
      }
    </div>
    ${shippingSection(shipping)} ${close}`;
};

/**
 * What PayPal has approved, to be confirmed: fiscal code and phone, an invoice, and who buys.
 * Triggers "submit" with the values, and "close".
 */
export class FormExpressCheckout extends ProfileFormView<PlaceOrder> {
  /**
   * Declared only for its narrower type: a real field here would be initialised after super() and
   * wipe the options that the initialisers below read.
   */
  declare options: FormExpressCheckoutOptions;
  declare model: PlaceOrder;

  /**
   * These initialisers run in order, after super() and before the rest of the constructor. The
   * address has to come first because isComplete validates it.
   */
  private address = this.options.shippingAddress;
  /**
   * The country is read from the order, not from the address passed in the options.
   */
  private isForeign = isForeignCountries(this.model.get('shippingAddress')?.countryIso);
  /**
   * Street number, phone and tax code are left out of this check, so lacking one of them doesn't
   * refuse the order.
   */
  private isComplete = this.address.isValid(placeChecks);
  /** Also while a sign-in has come only halfway. */
  readonly isGuest = !context.auth.isLoggedIn();
  /**
   * A guest whose e-mail address is already known to the shop starts at the sign-in tab, others at
   * registration.
   */
  private section: Section = this.model.get('emailExists') ? 'signin' : 'signup';
  private wantsInvoice = false;
  /**
   * Built once and kept, so that each consent holds its answer while the form is rendered again.
   * The name is both the key of the subview and the key of the submitted value.
   */
  private choices = consents.map(([name, wording]) => createRegistrationConsent(wording, name));

  constructor(options: FormExpressCheckoutOptions) {
    super(options);
    this.addTextFields(shippingFields);
    this.addTextFields(billingFields);
    this.addTextFields([...signInFields, ...signUpFields]);
    this.addTextFields([newPassword], PasswordField);
    this.addTextFields([newPasswordAgain]);
    // Needs the password field, so it has to follow the line that adds it.
    explainSecurity(this.getSubView<PasswordField>('signUpPassword')!);
    for (const { name, view } of this.choices) this.addSubView(name, view);
    this.addDistricts();
    this.addBoxes();
    // Must come after all the fields are added: it looks each one up by name and would throw on
    // one that isn't there.
    this.fillIn();
    this.debounce('onClose');
  }

  addClass() {
    return `${super.addClass()} express-checkout-form`;
  }

  get canBuy() {
    return !this.isForeign && this.isComplete;
  }

  private addDistricts() {
    // Upper case makes the code match however it was written: "mi" selects "MI". Both fields start
    // from it, but only the billing one can be changed.
    const district = String(this.address.get('district') ?? '').toUpperCase();
    for (const [field, disabled] of [
      ['shippingDistrict', true],
      ['billingDistrict', false],
    ] as const) {
      this.addSubView(field, new DistrictField({ field, disabled, selectedValue: district }));
    }
  }

  private addBoxes() {
    const invoice = new DoubleLabelCheckboxField({
      field: 'ckBillingAddress',
      label: __('Richiedi fattura'),
    });
    this.addSubView('ckBillingAddress', invoice);
    // The box reports its state as text, so it is compared with 'true'; a plain truth test would
    // also accept 'false'.
    this.listenTo(invoice, 'change', value => this.showInvoice(value === 'true'));
    this.addSubView(
      'flagPrivacy',
      new DoubleLabelCheckboxField({
        field: 'flagPrivacy',
        label: __('Acconsento'),
        secondLabelLink: this.createConditionsLabel(),
        invalid: true,
      }),
    );
    // Without such a product the box doesn't exist. getConfirmation therefore asks whether the
    // view is there before drawing it, and its submitted value counts as not ticked.
    if (!this.model.get('containsFGASProduct')) return;
    this.addSubView(
      'flagFGas',
      new DoubleLabelCheckboxField({
        field: 'flagFGas',
        label: __('Acconsento'),
        secondLabel: `${__(installationCommitment)} *`,
        invalid: true,
      }),
    );
  }

  /**
   * Renders into an element of its own, which the checkbox takes as its second label. The link is
   * a button of type "button", so opening the terms doesn't submit the form.
   */
  private createConditionsLabel() {
    const label = document.createElement('label');
    const content = html`
      ${__("* Cliccando sul pulsante Continua dichiari di aver preso visione dell'informativa della Privacy e delle")}
      <button type="button" class="link" @click=${() => openTermsOfSale(this.state)}>
        ${__('Condizioni Generali di Vendita')}
      </button>`;
    this.renderTemplate(content, label);
    return label;
  }

  /** What is known already: from PayPal, and of the signed-in shopper. */
  private fillIn() {
    const { user } = context;
    const {
      email,
      firstName,
      lastName,
      phone,
      streetName,
      streetNumber,
      taxCode,
      town,
      postalCode,
    } = this.address.attributes as Record<string, string | undefined>;
    // Parts of the address that both sections share. The loop below adds each prefix: a town
    // "Roma" lands in shippingTown and in billingTown.
    const place = { Town: town, StreetName: streetName, PostalCode: postalCode };
    // The tax code and phone use || so that an empty string also falls back to the signed-in
    // user's. The company name starts as the shopper's full name, and trimming removes the stray
    // space when one half is missing: "Ada" and nothing gives "Ada".
    const known: Record<string, string | null | undefined> = {
      shippingFirstName: firstName,
      shippingLastName: lastName,
      shippingEmail: email,
      shippingTaxCode: taxCode || user?.get('taxCode'),
      shippingPhone: phone || user?.get('phone'),
      billingCompanyName: `${firstName ?? ''} ${lastName ?? ''}`.trim(),
      billingStreetNumber: streetNumber,
      signInEmail: email,
      signUpEmail: email,
    };
    for (const [name, value] of Object.entries(place)) {
      known[`shipping${name}`] = value;
      known[`billing${name}`] = value;
    }
    for (const [name, value] of Object.entries(known)) {
      // Each key must be the name of a field added earlier. Unknown values become an empty string,
      // and silent keeps this first filling from counting as a change by the shopper.
      this.getSubView<TextField>(name)!.setValue(value ?? '', { silent: true });
    }
    const hasPhone = this.canCall(known.shippingPhone);
    // Locks the phone only when the number passes validation. A missing or refused one leaves the
    // field open for typing.
    this.getSubView<TextField>('shippingPhone')!.options.disabled = hasPhone;
  }

  /** PayPal may write a number as the shop doesn't take it: then the shopper must be able to. */
  private canCall(phone?: string | null) {
    // Tries the number on a copy, so that neither the address nor its validation errors are
    // touched.
    const address = this.address.clone();
    address.set({ phone: phone ?? '' });
    return address.isValid({ ...placeChecks, validatePhone: true });
  }

  onRender() {
    // Draws everything on every call, not only the first: showInvoice and setActiveSection depend
    // on it to make their change visible.
    this.renderTemplate(this.canBuy ? this.getConfirmation() : this.getRefusal());
    // Fields are marked only once they have been drawn, and only when something is missing; a
    // foreign address is refused for its country, not for a field.
    if (!this.canBuy && !this.isForeign) this.markAddress();
  }

  private getConfirmation() {
    return confirmation({
      shipping: this.drawAddress(shippingFields),
      invoiceBox: this.draw('ckBillingAddress'),
      wantsInvoice: this.wantsInvoice,
      invoice: this.drawAddress(billingFields),
      account: this.isGuest ? this.getAccount() : undefined,
      conditions: ['flagPrivacy', 'flagFGas']
        .filter(name => this.views.has(name))
        .map(name => this.draw(name)),
    });
  }

  private getRefusal() {
    // Shows only the fixed fields. The editable ones would ask for input that a refused order
    // can't use.
    return refusal({
      isForeign: this.isForeign,
      shipping: this.drawAddress(shippingFields.filter(({ disabled }) => disabled)),
      onClose: () => this.onClose(),
    });
  }

  private getAccount(): Account {
    writeConsents(this.choices);
    // Drawing order of the registration tab, with the password and its repetition last.
    const newFields = [...signUpFields, newPassword, newPasswordAgain];
    return {
      section: this.section,
      signIn: signInFields.map(({ field }) => this.draw(field)),
      signUp: newFields.map(({ field }) => this.draw(field)),
      choices: registrationConsents(this.choices, () => openPrivacyNotice(this.state)),
      onOpen: section => this.setActiveSection(section),
    };
  }

  /** Its province stands below the town. */
  private drawAddress(fields: TextFieldOptions[]) {
    // A field ending in "Town" becomes two: shippingTown yields shippingTown and shippingDistrict.
    // The others are drawn alone.
    return fields.flatMap(({ field }) => {
      const names = field.endsWith('Town') ? [field, field.replace('Town', 'District')] : [field];
      return names.map(name => this.draw(name));
    });
  }

  /** Shows what the address from PayPal lacks. */
  private markAddress() {
    // Validates again to have the errors on the address itself. Wrapping and flattening accepts a
    // single error, a list, or none at all, and each field name gets the form's shipping prefix.
    this.address.isValid(placeChecks);
    for (const { field, message } of [this.address.validationError ?? []].flat()) {
      this.invalidateField(addPrefix('shipping', field), message);
    }
  }

  /**
   * Opening the tab that is already open does nothing, which spares a render.
   */
  setActiveSection(section: Section = 'signin') {
    if (section === this.section) return;
    this.section = section;
    this.render();
  }

  private showInvoice(isWanted: boolean) {
    // The flag has to be set and rendered before the focus moves, because a field in a hidden
    // section can't take it.
    this.wantsInvoice = isWanted;
    this.render();
    if (isWanted) this.getSubView<TextField>('billingCompanyName')!.focus(250);
  }

  onClose() {
    this.trigger('close');
  }

  /** The fixed fields give no value: what they show comes from the address itself. */
  onAfterGetFieldsValue(values: FormValues): FormValues {
    // Accepts the boolean true as well as the text 'true'. A box that is absent gives "undefined"
    // and so counts as not ticked.
    const isTicked = (name: string) => String(values[name]) === 'true';
    const fixedValues = ['FirstName', 'LastName', 'Town', 'StreetName', 'PostalCode', 'Phone'].map(
      name => [`shipping${name}`, this.getSubView<TextField>(`shipping${name}`)!.getValue()],
    );
    // A consent that was never touched has no value and is sent as a refusal.
    const choices = this.choices.map(({ name, view }) => [name, view.getValue() ?? 'false']);
    // Later entries win, so the values read from the fields and the address replace those the form
    // gathered. The e-mail confirmation copies the address typed once, since the form has no
    // second field for it. One tick on the invoice box sets both billing flags, and one on the
    // privacy box sets both flagPrivacy and condition. Registration is flagged only for a guest on
    // the sign-up tab: for a signed-in shopper the section means nothing.
    return {
      ...values,
      ...Object.fromEntries(fixedValues),
      ...Object.fromEntries(choices),
      shippingDistrict: this.address.get('district') ?? '',
      shippingEmail: this.model.get('shippingAddress')?.email ?? '',
      signUpEmailConfirmation: values.signUpEmail ?? '',
      ckBillingAddress: isTicked('ckBillingAddress'),
      flagBilling: isTicked('ckBillingAddress'),
      flagRegistration: this.isGuest && this.section === 'signup',
      flagPrivacy: isTicked('flagPrivacy'),
      condition: isTicked('flagPrivacy'),
      acceptFGAS: isTicked('flagFGas'),
    };
  }

  /**
   * Nothing is checked here. The page that listens runs the checks and hands any errors back
   * through onInvalid.
   */
  onSubmit(values: FormValues) {
    this.trigger('submit', values);
  }

  /** One box stands for the conditions and for the new account's privacy. */
  findFieldName(name: string) {
    // The sign-up privacy flag has no box of its own, so an error on it has to be shown at the
    // shared one. Other names pass through unchanged.
    return name === 'signUpFlagPrivacy' ? 'flagPrivacy' : name;
  }
}

/** PayPal knows neither of them, or not always. */
const placeChecks = {
  validateStreetNumber: false,
  validatePhone: false,
  validateTaxCode: false,
};
