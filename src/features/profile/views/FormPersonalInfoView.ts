/*
 * Shows the personal data of the shopper and, for each relative, a gender and a birth date. The
 * profile can arrive before or after the form is drawn, so fill runs both on "sync" and shortly
 * after the first render. It puts the record's values in the fields and then restores what was
 * typed meanwhile. A relative's birth date opens depending on the gender beside it, which is
 * worked out again after each fill and each edit.
 */
import { html } from 'lit-html';
import { __, context, type FormViewOptions, type TextField } from '#framework';
import type { User } from '../../account/models/User';
import { createChoice, createText } from './createField';
import { DistrictField } from './DistrictField';
import { RecordFormView } from './RecordFormView';

/** By the beginning of their fields' names. */
const relatives = {
  partner: 'Coniuge',
  childOne: 'Primo figlio',
  childTwo: 'Secondo figlio',
  childThree: 'Terzo figlio',
  childFour: 'Quarto figlio',
};

/**
 * Takes finished elements, so the template knows nothing of the views behind them.
 */
interface PersonalInfoForm {
  fields: HTMLElement[];
  relatives: { label: string; gender: HTMLElement; birthDate: HTMLElement }[];
}

const personalInfoForm = ({ fields, relatives }: PersonalInfoForm) => html`
  ${fields}
  ${relatives.map(
    ({ label, gender, birthDate }) => html`
      <div class="relative" role="group" aria-label=${label}>${gender} ${birthDate}</div>`,
  )}`;

/** Who the shopper is, and the family. */
export class FormPersonalInfoView extends RecordFormView<User> {
  declare model: User;

  private fields = createFields();
  /**
   * The names of the fields are put together from the keys above: "partner" gives partnerGender
   * and partnerBirthDate. Changing a key therefore changes the fields that are read and saved.
   * Each birth date starts disabled until enableBirthDates has seen the values.
   */
  private relatives = Object.entries(relatives).map(([name, label]) => ({
    name,
    label: __(label),
    gender: createChoice(`${name}Gender`, label, context.collections.genders, false),
    birthDate: createText(`${name}BirthDate`, 'Data di nascita', { type: 'date', disabled: true }),
  }));

  constructor(options: FormViewOptions<User>) {
    super(options);
    const family = this.relatives.flatMap(({ gender, birthDate }) => [gender, birthDate]);
    // Each view is registered under the name of its field, which is how getSubView finds it later.
    for (const field of [...this.fields, ...family]) this.addSubView(field.options.field, field);
    // The profile may still be on its way when the form opens.
    this.listenTo(this.model, 'sync', this.fill);
    this.addEvents({
      'click [data-field=numberOfFamilyMembers]': 'clearNumberOfFamilyMembersInput',
    });
  }

  onRender(rendered: boolean) {
    if (rendered) return;
    const content = personalInfoForm({
      fields: this.fields.map(field => field.render().el),
      relatives: this.relatives.map(({ label, gender, birthDate }) => ({
        label,
        gender: gender.render().el,
        birthDate: birthDate.render().el,
      })),
    });
    this.renderTemplate(content);
    // The view may be gone when the timer ends, which is why fill checks that first.
    setTimeout(() => this.fill(), 300);
  }

  onInputChange(event: Event) {
    super.onInputChange(event);
    this.enableBirthDates();
  }

  /**
   * Empties the field on a click, so a new number isn't added to the old one. The input event is
   * sent by hand, because setting the value from code fires none.
   */
  clearNumberOfFamilyMembersInput() {
    const { input } = this.getSubView<TextField>('numberOfFamilyMembers')!;
    input.value = '';
    input.dispatchEvent(new Event('input', { bubbles: true }));
  }

  /** What was typed before the profile came stays. */
  private fill() {
    // A "sync" can come before the first render, and the timer can end after the view is
    // destroyed; in both cases there is nothing to fill.
    if (!this.rendered || this.destroyed) return;
    // The typed values must be copied before fillFields runs, as it may overwrite them. One name
    // can have several inputs, hence the flat list.
    const typed = [...this.edited].flatMap(name =>
      this.findField(name).map(input => ({ input, value: input.value })),
    );
    this.fillFields();
    for (const { input, value } of typed) {
      input.value = value;
      // Tells listeners of the restored value, which the assignment alone wouldn't do.
      input.dispatchEvent(new CustomEvent('fill', { bubbles: true, detail: value }));
    }
    // Comes last, because it reads the values that the steps above have settled.
    this.enableBirthDates();
  }

  /** Those of the relatives whom the shopper has told of. */
  private enableBirthDates() {
    for (const { gender, birthDate } of this.relatives) {
      // A date that is already there keeps its field open even without a gender, so it can still
      // be corrected. With both empty the field is closed.
      birthDate.enable(Boolean(gender.select.value || birthDate.getValue()));
    }
  }
}

/**
 * Runs while the view is being constructed, so collections and configuration are read at that
 * moment. The order of the array is the order on the page. With digital receipts the fiscal code
 * loses its "required" class.
 */
function createFields() {
  const { genders, professions } = context.collections;
  const required = { addClass: 'required' };
  const isTaxCodeOptional = context.configuration.digitalReceipt();
  return [
    createText('email', 'E-mail', { ...required, type: 'email', disabled: true }),
    createText('firstName', 'Nome', { ...required, autocomplete: 'given-name' }),
    createText('lastName', 'Cognome', { ...required, autocomplete: 'family-name' }),
    createText('taxCode', 'Codice fiscale', {
      ...(isTaxCodeOptional ? {} : required),
      type: 'code',
      maxLength: 16,
      autocapitalize: 'characters',
    }),
    createText('phone', 'Telefono mobile', {
      ...required,
      type: 'tel',
      autocomplete: 'tel-national',
    }),
    createText('town', 'Città', { ...required, autocomplete: 'address-level2' }),
    new DistrictField({ field: 'district', ...required }),
    createText('streetName', 'Indirizzo', required),
    createText('streetNumber', 'Numero civico', required),
    createText('postalCode', 'CAP', {
      ...required,
      type: 'tel',
      inputmode: 'numeric',
      autocomplete: 'postal-code',
    }),
    createChoice('gender', 'Sesso', genders),
    createText('birthDate', 'Data di nascita', { ...required, type: 'date', autocomplete: 'bday' }),
    createChoice('profession', 'Professione', professions),
    createText('numberOfFamilyMembers', 'Numero componenti nucleo famigliare', { type: 'tel' }),
  ];
}
