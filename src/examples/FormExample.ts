/*
 * Shows one form that combines the field kinds of the view kit with a model that validates them.
 * The page creates the fields, registers them with the form under their field names and then
 * places their elements in the form's template. On submit the form's values go to the model, whose
 * validate method returns the errors by field name. The names in createFields must therefore match
 * those in the rules.
 */
import { html } from 'lit-html';
import {
  CheckboxField,
  Collection,
  CreditCardField,
  type FieldError,
  FormView,
  LookupField,
  Model,
  PageView,
  PasswordField,
  RadioButtonsField,
  SelectField,
  SwitchView,
  TextField,
} from '#framework';
import type { Example } from './Example';
import './FormExample.css';
import { StackView } from './StackView';

class Person extends Model {
  /**
   * Follows Backbone's contract: a truthy result refuses the values and undefined accepts them.
   * Missing values fail their rule without throwing, thanks to the optional chaining on email and
   * card.
   */
  validate({ email, password, province, card, delivery, privacy, terms }: Record<string, string>) {
    // Pairs a condition that must hold with the error for when it doesn't. The card is measured as
    // text with its separators: 16 digits in four groups have three gaps, 16 + 3 = 19. The two
    // consents arrive as different strings, 'enabled' from the switch and 'true' from the
    // checkbox.
    const rules: [boolean, FieldError][] = [
      [!!email?.includes('@'), { field: 'email', message: 'Inserisci un indirizzo e-mail valido' }],
      [!!password, { field: 'password', message: 'Scegli una password' }],
      [!!province, { field: 'province', message: 'Scegli la provincia in cui vivi' }],
      [card?.length === 19, { field: 'card', message: 'Il numero della carta ha 16 cifre' }],
      [!!delivery, { field: 'delivery', message: 'Scegli come ricevere l’ordine' }],
      [privacy === 'enabled', { field: 'privacy', message: 'Serve il tuo consenso' }],
      [
        terms === 'true',
        {
          field: 'terms',
          message: 'Prima di proseguire leggi e accetta le condizioni generali di vendita',
        },
      ],
    ];
    const errors = rules.filter(([isKept]) => !isKept).map(([, error]) => error);
    // An empty array is truthy and would count as a failure, so a valid form has to give
    // undefined.
    return errors.length > 0 ? errors : undefined;
  }
}

/**
 * The id doubles as the readable text, so one string is enough to create an interest.
 */
class Interest extends Model {
  toString() {
    return this.id;
  }
}

const interests = ['Fotografia', 'Musica', 'Videogiochi'];

/**
 * The keys are the evaluations that PasswordField announces, so the texts can change here without
 * touching the field.
 */
const passwordTexts: Record<string, string> = {
  [PasswordField.PASSWORD_EMPTY]: 'Almeno 8 caratteri, una cifra e un carattere speciale',
  [PasswordField.PASSWORD_SHORT]: 'Troppo corta: servono almeno 8 caratteri',
  [PasswordField.PASSWORD_NO_DIGIT]: 'Aggiungi una cifra',
  [PasswordField.PASSWORD_NO_SPECIAL_CHARS]: 'Aggiungi un carattere speciale',
  [PasswordField.PASSWORD_VALID]: 'Password sicura',
};

function createFields() {
  const password = new PasswordField({
    field: 'password',
    label: 'Password',
    autocomplete: 'new-password',
    addClass: 'required',
    invalid: true,
  });
  // The security label follows the evaluation sent with the event. A new evaluation needs its own
  // entry in passwordTexts, because the non-null assertion hides a missing one from the type
  // checker.
  password.on('change:password', (evaluation: string) => {
    password.changeSecurityLabel(passwordTexts[evaluation]!);
  });
  return [
    new TextField({
      field: 'email',
      type: 'email',
      label: 'E-mail',
      placeholder: 'nome@esempio.it',
      autocomplete: 'email',
      autocapitalize: 'off',
      addClass: 'required',
      invalid: true,
    }),
    password,
    new TextField({ field: 'birthDate', type: 'date', label: 'Data di nascita' }),
    new SelectField({
      field: 'province',
      label:
        'Provincia di residenza dell’intestatario della fattura, come nel documento d’identità',
      collection: [
        { value: 'BO', label: 'Bologna', region: 'Emilia-Romagna' },
        { value: 'MO', label: 'Modena', region: 'Emilia-Romagna' },
        { value: 'MI', label: 'Milano', region: 'Lombardia' },
      ],
      groupBy: 'region',
      firstOptionEmpty: 'Scegli',
      addClass: 'required',
      invalid: true,
    }),
    new LookupField({
      field: 'interests',
      label: 'Interessi',
      collection: new Collection(interests.map(id => new Interest({ id }))),
    }),
    new CreditCardField({
      field: 'card',
      label: 'Numero della carta',
      inputmode: 'numeric',
      invalid: true,
    }),
    new RadioButtonsField({
      field: 'delivery',
      label: 'Consegna',
      radioButtons: [
        { value: 'home', label: 'A casa' },
        { value: 'store', label: 'In negozio' },
      ],
      invalid: true,
    }),
    new TextField({ field: 'notes', label: 'Note', multiline: true, maxLength: 200 }),
    new SwitchView({
      field: 'privacy',
      attributes: { 'aria-label': 'Offerte su misura' },
      buttons: [
        { value: 'enabled', label: 'Acconsento' },
        { value: 'disabled', label: 'Non acconsento' },
      ],
      selected: 'disabled',
      invalid: true,
    }),
    new CheckboxField({
      field: 'terms',
      label: 'Ho letto e accetto le',
      link: 'condizioni generali di vendita',
      invalid: true,
    }),
    new TextField({ field: 'code', label: 'Codice cliente', value: 'Z-20417', disabled: true }),
  ];
}

/**
 * Its buttons have numeric values and no labels. The accessible name comes from the element with
 * the id news-label in the page's template, so the two ids must stay equal. It is created apart
 * from the other fields because it sits in a row of its own.
 */
const createSwitch = () =>
  new SwitchView({
    field: 'news',
    attributes: { 'aria-labelledby': 'news-label' },
    buttons: [{ value: 0 }, { value: 1 }],
  });

/** One form with every kind of field. */
class FormPage extends PageView {
  form = new FormView({ model: new Person(), scrollPan: 60 });

  addClass() {
    return 'form-example overflow-scroll';
  }

  onRender() {
    const { form } = this;
    this.addSubView('form', form);
    const fields = createFields();
    const news = createSwitch();
    // The switch joins the other fields here, so that the form knows it too, although its element
    // is placed separately below.
    for (const field of [...fields, news]) form.addSubView(field.options.field!, field.render());
    // With validate set, Backbone runs Person.validate before it changes anything. On errors the
    // model keeps its old attributes and set returns false, which is handed back to the form.
    form.onSubmit = values => form.model.set(values, { validate: true });
    const content = html`
      ${fields.map(field => field.el)}
      <div class="row"><span id="news-label">Novità via SMS</span>${news.el}</div>
      <button class="main-action">Salva</button>`;
    // The fields go into the form's element first, then that element goes into the page.
    this.renderTemplate(content, form.el);
    this.renderTemplate(form.el);
  }
}

export const formExample: Example = {
  title: 'FormView',
  create: () => new StackView(state => new FormPage({ state, animated: false })),
};
