/*
 * Asks a shopper whose sign-in is unfinished for the date of birth and sends it to complete the
 * sign-in. The server's answer fills a greeting and a form with a locked e-mail field. If that
 * answer already holds a date, the date field and the button are locked too and the page shows the
 * age refusal at once. Otherwise a submit passes through the model, and the outcome decides
 * whether the page closes, reports an error or marks the date field.
 */
import { html } from 'lit-html';
import { __, type FormValues, FormView, type PageViewOptions, pubsub, TextField } from '#framework';
import { createPageBar, whileBusy } from '#shell';
import { type SignInType, SocialRegistration } from '../models/Signup';
import type { UnfinishedSignIn } from '../models/socialSignIn';
import { FormPage } from './FormPage';
import './BirthDateCheckModalPage.css';

interface BirthDateCheckModalPageOptions extends PageViewOptions<SocialRegistration> {
  /** What the server has answered to the sign-in. */
  resp: UnfinishedSignIn;
  type: SignInType;
  /** "large" for the first page of a dialog. */
  layout?: string;
}

interface BirthDateScreen {
  answer: UnfinishedSignIn;
  form: HTMLElement;
}

/**
 * A name of one character or none is left out: "Eva" gives "Ciao Eva, ...", while "-" gives just
 * "Ciao, ...".
 */
const birthDateScreen = ({ answer: { name = '', newUser }, form }: BirthDateScreen) => html`
  <h1>${name.length > 1 ? `${__('Ciao')} ${name}` : __('Ciao')}, ${__('abbiamo quasi finito...')}</h1>
  <p>
    ${__(newUser ? 'Completa la tua registrazione!' : 'Completa il tuo account per accedere!')}
  </p>
  ${form}`;

interface BirthDateForm {
  fields: HTMLElement[];
  label: string;
  /**
   * True when the server has sent a date: the shopper can't edit it, so there is nothing to
   * submit.
   */
  isBlocked: boolean;
}

const birthDateForm = ({ fields, label, isBlocked }: BirthDateForm) => html`
  ${fields}
  <p class="hint">${__('Puoi acquistare su Zelvaro a partire dai 16 anni')}</p>
  <button class="main-action" ?disabled=${isBlocked}>
    ${label} <i class="icon-arrow-right"></i>
  </button>`;

const tooYoung = __('È necessario avere almeno 16 anni per registrarsi ed acquistare su Zelvaro');

/**
 * Asks for the date of birth, without which the server lets nobody in. Triggers
 * "BirthDateCheckModalPage:execute-login" when the sign-in by password can go on.
 */
export class BirthDateCheckModalPage extends FormPage {
  declare model: SocialRegistration;

  private answer: UnfinishedSignIn;
  private form: FormView<SocialRegistration>;

  constructor({ resp, type, layout, ...options }: BirthDateCheckModalPageOptions) {
    super(options);
    this.answer = resp;
    // The type of sign-in goes into the model, because how the sign-in is completed is the model's
    // business and not the page's.
    this.model = new SocialRegistration({}, { parent: this, type });
    this.form = new FormView({ model: this.model });
    this.form.onSubmit = values => this.save(values);
    this.addSubView('form', this.form);
    this.addSubView('navigationBar', createPageBar(this, { layout, center: __('Accedi') }));
  }

  addClass() {
    return `${super.addClass()} birth-date-check`;
  }

  /**
   * Replaces the version of FormPage, which would append the bare form: here the form is placed
   * inside the greeting. A repeated render changes nothing, so what was typed stays.
   */
  onRender(rendered: boolean) {
    if (rendered) return;
    const { email, birthday, newUser } = this.answer;
    const fields = [
      new TextField({
        field: 'email',
        label: __('E-mail'),
        value: email,
        disabled: true,
        addClass: 'required',
      }),
      new TextField({
        field: 'birthDate',
        type: birthday ? 'text' : 'date',
        label: __('Data di nascita'),
        placeholder: 'gg/mm/aaaa',
        autocomplete: 'bday',
        value: birthday,
        disabled: Boolean(birthday),
        addClass: 'required',
        invalid: true,
      }),
    ];
    // The field's name is also the key of its sub-view. "birthDate" has to stay the same here, in
    // the values that save reads and in the mark that refuse sets.
    for (const field of fields) this.form.addSubView(field.options.field, field.render());
    const content = birthDateForm({
      fields: fields.map(({ el }) => el),
      label: __(newUser ? 'Registrati' : 'Accedi'),
      isBlocked: Boolean(birthday),
    });
    this.renderTemplate(content, this.form.el);
    this.renderTemplate(birthDateScreen({ answer: this.answer, form: this.form.el }));
    // The server knows the date already, and that is why the shopper is here.
    if (birthday) requestAnimationFrame(() => this.refuse(tooYoung));
  }

  private async save({ birthDate }: FormValues) {
    const { model, answer } = this;
    const birthday = String(birthDate);
    model.set({ birthDate: birthday });
    // An invalid date ends here, before any request.
    if (!model.isValid()) return;

    // The entered date comes after the spread, so it wins over the birthday in the answer, which
    // is undefined whenever the form can be submitted.
    const completion = await whileBusy(model.complete({ ...answer, birthday }));
    if (completion?.outcome === 'signInAgain') {
      // The password sign-in is left to whoever listens to this event, and the page closes behind
      // it.
      this.trigger('BirthDateCheckModalPage:execute-login');
      this.close();
    } else if (completion?.outcome === 'answered') {
      // The answer is a list with the error first. Without an error there is nothing left to do
      // here.
      const [error] = completion.answer;
      if (error) pubsub.trigger('error', error);
    } else {
      // Also reached when there is no completion at all. Only a minor gets a text, any other
      // outcome marks the field with an empty message.
      this.refuse(completion?.outcome === 'minor' ? tooYoung : '');
    }
  }

  private refuse(message: string) {
    this.form.invalidateField('birthDate', message);
  }
}
