/*
 * Shows the registration form, makes the account and signs its owner in. Fields and consents copy
 * their values into the `Signup` model on each change, so the model outlives the view and a form
 * opened later with it starts from the same values. A submit validates the model, saves it, signs
 * in, and only then tells the rest of the app, with "signup" as the last event. The two requests
 * can fail separately, so the form remembers which address has already been registered.
 */
import { html, type TemplateResult } from 'lit-html';
import {
  __,
  ask,
  context,
  type FormValues,
  FormView,
  type FormViewOptions,
  PasswordField,
  pubsub,
  TextField,
  type TextFieldOptions,
} from '#framework';
import { openPrivacyNotice, report } from '#shell';
import type { Signup, SignupAttributes } from '../models/Signup';
import { signIn } from '../models/signIn';
import { explainSecurity } from './explainSecurity';
import {
  createRegistrationConsent,
  registrationConsents,
  writeConsents,
} from './registrationConsents';
import '../../../buttons/walletAction.css';
import './FormSignUpView.css';

interface FormSignUpViewOptions extends FormViewOptions<Signup> {
  model: Signup;
  /** Also asks for these numbers, and gives them to the signed-in user. */
  taxCode?: boolean;
  vatCode?: boolean;
  /** On the way through a purchase by wallet, whose page says what comes next. */
  applePay?: boolean;
}

/**
 * Each name serves both as the attribute of the model and as the name of the subview, so the two
 * can't be changed apart.
 */
const consents = ['flagPrivacy', 'flagProfilation', 'flagCessionThirdPart'] as const;

interface SignUpForm {
  fields: HTMLElement[];
  consents: TemplateResult;
  isWallet: boolean;
}

/**
 * Both buttons submit the form. The wallet one has no text of its own, hence its label.
 */
const signUpForm = ({ fields, consents, isWallet }: SignUpForm) => html`
  <div class="fields">${fields}</div>
  ${consents}
  ${
    isWallet
      ? html`<button class="wallet-action" aria-label="Crea profilo"></button>`
      : html`<button class="main-action">Crea profilo <i class="icon-arrow-right"></i></button>`
  }`;

/** Triggers "signup" when the account is there and its owner signed in. */
export class FormSignUpView extends FormView<Signup> {
  /**
   * `declare` gives the inherited property a narrower type without creating a field. A real field
   * could overwrite, after `super()`, what the base class has stored there.
   */
  declare options: FormSignUpViewOptions;

  private fields: TextField[];
  /**
   * Field initialisers run right after `super()`, so the choices exist before the rest of the
   * constructor connects them.
   */
  private choices = consents.map(name => createRegistrationConsent(name, name));
  /** The address of an account whose first sign-in has failed: nobody makes it a second time. */
  private registeredEmail?: string;

  constructor(options: FormSignUpViewOptions) {
    super(options);
    this.fields = createFields(options);
    // Registered under the name of its attribute, which is how the password field is found again
    // below.
    for (const field of this.fields) this.addSubView(field.options.field, field);
    for (const { name, view } of this.choices) {
      this.addSubView(name, view);
      this.listenTo(view, 'select', closeKeyboard);
      // Restores an earlier choice from the model. It is silent because no shopper has tapped
      // anything.
      view.selectButton(this.model.get(name), { silent: true });
    }
    // Who goes a step back finds it all again.
    this.listenTo(this, 'change', () => this.model.set(this.getFieldsValue()));
    explainSecurity(this.getSubView<PasswordField>('pwd')!);
    // The texts of the consents may arrive or change after the form is shown, and are then written
    // again. Without labels in the context there is nothing to wait for.
    if (context.privacyLabels) this.listenTo(context.privacyLabels, 'sync', this.showConsents);
  }

  addClass() {
    return 'sign-up-form';
  }

  onRender(rendered: boolean) {
    if (rendered) return;
    const content = signUpForm({
      fields: this.fields.map(field => field.render().el),
      consents: registrationConsents(this.choices, () => openPrivacyNotice(this.state)),
      isWallet: Boolean(this.options.applePay),
    });
    this.renderTemplate(content);
    // Writes the texts that are known by now; a later "sync" repeats this.
    this.showConsents();
    setTimeout(() => {
      // The shopper may have begun with another field.
      if (!this.el.contains(document.activeElement)) this.fields[0]!.focus();
    }, 300);
  }

  /** A choice that was not made is none: its input holds that of the first button. */
  onAfterGetFieldsValue(values: FormValues) {
    // The choices are spread last and so win over the raw inputs. If no button of "flagPrivacy"
    // was chosen, the value read from its input is replaced by 'false', and validation can ask for
    // a choice.
    const choices = this.choices.map(({ name, view }) => [name, view.getValue() ?? 'false']);
    return { ...values, ...Object.fromEntries(choices) };
  }

  /**
   * Nothing is sent until the model is valid. After a failure the form stays as it is, ready for
   * another try; what follows the `try` block runs only when the account exists and its owner is
   * signed in.
   */
  async onSubmit(values: FormValues) {
    const { model } = this;
    const { applePay, taxCode, vatCode } = this.options;
    model.set(lowerEmails(values as Partial<SignupAttributes>));
    // The two numbers are validated only when their fields were asked for; otherwise the shopper
    // would be held up by a field that isn't on the page.
    if (!model.isValid({ validateTaxCode: taxCode, validateVatCode: vatCode })) return;

    const { loadingScreen } = context;
    loadingScreen.show();
    try {
      await this.register();
    } catch (error) {
      pubsub.trigger('error', error as Error);
      // A failure uncovers the app even during a purchase, or the shopper couldn't correct the
      // form.
      loadingScreen.hide();
      return;
    }
    pubsub.trigger('logoContainer:hide');
    // The numbers reach the user before "signup" is triggered, so its listeners can already read
    // them there.
    if (taxCode) context.user?.set({ taxCode: model.get('taxCode')! });
    if (vatCode) context.user?.set({ vatCode: model.get('vatCode') });
    if (!applePay) {
      loadingScreen.hide();
      pubsub.trigger('notify', __('Benvenuto in Zelvaro'));
    }
    this.trigger('signup');
    report('signUpConfirmation', { data: { type: 'std' }, method: 'Zelvaro' });
  }

  private async register() {
    const { model } = this;
    const email = model.get('email');
    if (this.registeredEmail !== email) {
      const { taxCode: validateTaxCode, vatCode: validateVatCode } = this.options;
      const options = { network: 'user:new', validateTaxCode, validateVatCode };
      // `ask` turns the success and error handlers into a promise, so a refused save throws here
      // and the sign-in is never tried. The `null` adds no attributes: the model already has them
      // all.
      await ask(handlers => model.save(null, { ...options, ...handlers }));
      // Set only after the save has succeeded, so that a refused address is sent again next time.
      this.registeredEmail = email;
    }
    await signIn({ username: email, password: model.get('pwd') });
  }

  private showConsents() {
    writeConsents(this.choices);
  }
}

/**
 * Builds the fields in the order in which they appear. A number that isn't wanted leaves `false`
 * or `undefined` in the list, which the filter drops. Each field starts with the value from the
 * model, so whoever returns to the form finds the earlier input.
 */
function createFields({ model, taxCode, vatCode }: FormSignUpViewOptions) {
  const fields: (TextFieldOptions | false | undefined)[] = [
    { field: 'firstName', label: __('Nome'), autocomplete: 'given-name', addClass: 'half' },
    { field: 'lastName', label: __('Cognome'), autocomplete: 'family-name', addClass: 'half' },
    { field: 'email', label: __('E-mail'), type: 'email', autocomplete: 'email' },
    { field: 'emailConfirmation', label: __('Conferma e-mail'), type: 'email' },
    { field: 'birthDate', label: __('Data di nascita'), type: 'date', autocomplete: 'bday' },
    { field: 'pwd', label: __('Password'), autocomplete: 'new-password' },
    {
      field: 'checkPwd',
      label: __('Conferma password'),
      type: 'password',
      autocomplete: 'new-password',
    },
    { field: 'phone', label: __('Telefono'), type: 'tel', autocomplete: 'tel' },
    taxCode && { field: 'taxCode', label: __('Codice fiscale'), type: 'code', maxLength: 16 },
    vatCode && { field: 'vatCode', label: __('Partita IVA'), type: 'code' },
  ];
  return fields
    .filter(options => !!options)
    .map(options => {
      // Only the first password field is a `PasswordField`, the kind that `explainSecurity` is
      // given; the repetition is a plain text field of type "password".
      const Field = options.field === 'pwd' ? PasswordField : TextField;
      const value = model.get(options.field as keyof SignupAttributes) as string | undefined;
      return new Field({ ...options, value, invalid: true });
    });
}

/** Of two addresses that differ in capitals alone, the shopper means the same. */
function lowerEmails(values: Partial<SignupAttributes>) {
  const { email, emailConfirmation } = values;
  if (!email || !emailConfirmation) return values;
  return {
    ...values,
    email: email.toLowerCase(),
    emailConfirmation: emailConfirmation.toLowerCase(),
  };
}

/** A tap on a button leaves the focus in the text field before it. */
function closeKeyboard() {
  const { activeElement } = document;
  // A focused radio button keeps its focus, as it opens no keyboard and the arrow keys need it.
  // The `instanceof` check also covers the case that nothing has the focus.
  if (activeElement instanceof HTMLElement && !activeElement.matches('[type=radio]')) {
    activeElement.blur();
  }
}
