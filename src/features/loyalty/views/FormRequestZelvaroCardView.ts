/*
 * Draws the form with which a shopper requests a loyalty card, and shapes what is entered into the
 * card's attributes. The field views are created with the form, registered under attribute names
 * and placed in the template at the first rendering; their values are filled in shortly
 * afterwards. Interests and consents join the collected values only if their sections are shown.
 * The form doesn't save: it triggers "save" and leaves the request to its listener, while refusals
 * come back to be marked at the fields.
 */
import { html, nothing, type TemplateResult } from 'lit-html';
import {
  __,
  type AjaxError,
  context,
  type FormValues,
  type FormViewOptions,
  type Model,
} from '#framework';
import { openPrivacyNotice, report } from '#shell';
import { createRegistrationConsent, registrationConsents, writeConsents } from '../../account';
import {
  createChoice,
  createText,
  DistrictField,
  InterestsView,
  ProfileFormView,
} from '../../profile';
import type { ZelvaroCard } from '../models/ZelvaroCard';
import './FormRequestZelvaroCardView.css';

interface FormRequestZelvaroCardViewOptions extends FormViewOptions<ZelvaroCard> {
  /**
   * Decides both whether the interests are drawn and whether they are among the values;
   * showPrivacyAreas does the same for the consents.
   */
  showInterestAreas?: boolean;
  showPrivacyAreas?: boolean;
  showBottomSaveButton?: boolean;
}

/**
 * The names under `gender` and `birthDate` are the attributes that ZelvaroCard checks, so they
 * have to change together. The spouse's don't follow the numbering of the children's.
 */
const relatives = [
  { label: 'Coniuge', gender: 'genderspouse', birthDate: 'birthdatespouse' },
  { label: 'Primo figlio', gender: 'gender1', birthDate: 'birthday1' },
  { label: 'Secondo figlio', gender: 'gender2', birthDate: 'birthday2' },
  { label: 'Terzo figlio', gender: 'gender3', birthDate: 'birthday3' },
  { label: 'Quarto figlio', gender: 'gender4', birthDate: 'birthday4' },
];

/** Each with the consent whose words the retailer uses for it. */
const consents = [
  { field: 'flagNewsletter', wording: 'flagPrivacy' },
  { field: 'flagProfilation', wording: 'flagProfilation' },
  { field: 'flagCessionThirdPart', wording: 'flagCessionThirdPart' },
] as const;

/**
 * A part that is undefined leaves no trace on the page, as lit-html draws nothing for it.
 */
interface CardRequestForm {
  person: HTMLElement[];
  interests?: HTMLElement;
  familyMembers: HTMLElement;
  relatives: { label: string; fields: HTMLElement[] }[];
  consents?: TemplateResult;
  hasButton?: boolean;
}

const cardRequestForm = (form: CardRequestForm) => html`
  ${form.person} ${form.interests} ${form.familyMembers}
  ${form.relatives.map(
    ({ label, fields }) => html`
      <div class="relative" role="group" aria-label=${label}>${fields}</div>`,
  )}
  ${form.consents}
  ${form.hasButton ? html`<button class="main-action">${__('Richiedi')}</button>` : nothing}`;

/**
 * Asks for what the retailer wants to know with a new loyalty card. Triggers "form-edit" at every
 * edit, "onblur-focus-out" when a field is left, and "save".
 */
export class FormRequestZelvaroCardView extends ProfileFormView<ZelvaroCard> {
  /**
   * `declare` gives the type without creating a field, which could overwrite what the base
   * constructor has stored.
   */
  declare options: FormRequestZelvaroCardViewOptions;
  declare model: ZelvaroCard;

  /**
   * Field initialisers run once `super` has returned, so the base constructor can't reach these
   * views yet. The rest of this constructor can, and registers them.
   */
  private person = createPersonFields();
  private interests = new InterestsView({ collection: context.collections.interests });
  private familyMembers = createText('familymembers', 'Numero componenti nucleo famigliare', {
    type: 'tel',
  });
  private relatives = relatives.map(({ label, gender, birthDate }) => ({
    label: __(label),
    fields: [
      createChoice(gender, label, context.collections.genders, false),
      createText(birthDate, 'Data di nascita', { type: 'date' }),
    ],
  }));
  private consents = consents.map(({ field, wording }) =>
    createRegistrationConsent(wording, field),
  );

  constructor(options: FormRequestZelvaroCardViewOptions) {
    super(options);
    const family = this.relatives.flatMap(({ fields }) => fields);
    for (const field of [...this.person, this.familyMembers, ...family]) {
      this.addSubView(field.options.field, field);
    }
    // Registered even when the section isn't shown; only the rendering depends on the options.
    this.addSubView('interestAreas', this.interests);
    for (const { name, view } of this.consents) this.addSubView(name, view);
    this.addEvents({ 'click [data-field=familymembers]': 'clearNumberOfFamilyMembersInput' });
    this.listenTo(context.privacyLabels, 'sync', this.showConsents);
  }

  addClass() {
    return `${super.addClass()} card-request-form`;
  }

  onRender(rendered: boolean) {
    // The template is built once, so rendering again doesn't replace the fields or what was typed
    // into them.
    if (rendered) return;
    const { showInterestAreas, showPrivacyAreas, showBottomSaveButton } = this.options;
    const content = cardRequestForm({
      person: this.person.map(field => field.render().el),
      interests: showInterestAreas ? this.interests.render().el : undefined,
      familyMembers: this.familyMembers.render().el,
      relatives: this.relatives.map(({ label, fields }) => ({
        label,
        fields: fields.map(field => field.render().el),
      })),
      consents: showPrivacyAreas
        ? registrationConsents(this.consents, () => openPrivacyNotice(this.state, 'zc_'))
        : undefined,
      hasButton: showBottomSaveButton,
    });
    this.renderTemplate(content);
    // Writes the wordings that are there by now; the "sync" listener calls it again when the
    // labels arrive later.
    this.showConsents();
    // The timer isn't cancelled when the form goes, so it has to look whether the view still
    // exists after the 300 ms.
    setTimeout(() => !this.destroyed && this.fillFields(), 300);
  }

  /**
   * Spreading `false` adds nothing, so a hidden section leaves no keys at all, not even empty
   * ones. A shown one comes last and wins over values of the same name.
   */
  onAfterGetFieldsValue(values: FormValues) {
    const { showInterestAreas, showPrivacyAreas } = this.options;
    return {
      ...values,
      ...(showInterestAreas && this.readInterests()),
      ...(showPrivacyAreas && this.readConsents()),
    };
  }

  onInputChange(event: Event) {
    super.onInputChange(event);
    this.trigger('form-edit', event);
  }

  onBlur(event: FocusEvent) {
    super.onBlur(event);
    this.trigger('onblur-focus-out', event);
  }

  /** Leaves the shopper at the button: a notice says what the server refuses. */
  onServerError(_model: Model, { responseJSON }: JQuery.jqXHR) {
    // An answer without JSON, as after a lost connection, gives an empty list and marks nothing.
    // Errors without a subject belong to no field and are skipped.
    const { errors = [] }: Partial<AjaxError> = responseJSON ?? {};
    for (const { subject, message } of errors) if (subject) this.invalidateField(subject, message);
  }

  onSubmit() {
    report('zelvaroClubRegistration', { data: { type: 'std' }, section: 'my_zelvaro' });
    this.trigger('save');
  }

  /**
   * Runs at every click on the field, so a new number replaces the old one instead of being typed
   * behind it; a number entered just before is lost as well.
   */
  clearNumberOfFamilyMembersInput() {
    this.familyMembers.clear();
  }

  private readInterests() {
    const chosen = this.interests.getValue();
    // Each interest gets a flag, chosen or not. If the ids were PHONE and SPORT and only PHONE was
    // chosen, the result would be telephony true and sport false.
    const flags = context.collections.interests.map(({ id }) => {
      const name = id === 'PHONE' ? 'telephony' : String(id).toLowerCase();
      return [name, chosen.includes(String(id))];
    });
    return Object.fromEntries(flags);
  }

  /** Null where the shopper still has to answer. */
  private readConsents() {
    const answers = this.consents.map(({ name, view }) => {
      const answer = view.getValue();
      // "enabled" becomes true, another answer false and no answer null. The difference matters:
      // the card's check accepts false but asks for an option at null.
      return [name, answer ? answer === 'enabled' : null];
    });
    return Object.fromEntries(answers);
  }

  /** The retailer's words may still be on their way. */
  private showConsents() {
    writeConsents(this.consents);
  }
}

/**
 * The order here is the order on the page. Each form calls this for views of its own, and the
 * collections are looked up at that moment. The disabled fields show the shopper's name and e-mail
 * without letting them be edited.
 */
function createPersonFields() {
  const { genders, professions } = context.collections;
  return [
    createText('firstName', 'Nome', { disabled: true }),
    createText('lastName', 'Cognome', { disabled: true }),
    createText('email', 'E-mail', { type: 'email', disabled: true }),
    createText('phone', 'Telefono fisso', { type: 'tel' }),
    createText('mobilephone', 'Cellulare', { type: 'tel', autocomplete: 'tel-national' }),
    createText('birthday', 'Data di nascita', { type: 'date', autocomplete: 'bday' }),
    createChoice('gender', 'Sesso', genders),
    createText('city', 'Città', { autocomplete: 'address-level2' }),
    new DistrictField({ field: 'province' }),
    createText('street', 'Indirizzo'),
    createText('number', 'Numero civico'),
    createText('zipcode', 'CAP', {
      type: 'tel',
      inputmode: 'numeric',
      autocomplete: 'postal-code',
    }),
    createChoice('profession', 'Professione', professions),
  ];
}
