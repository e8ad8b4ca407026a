/*
 * Collects in one form who the shopper is, where they live, and where parcels and the invoice go
 * if elsewhere. Two sets of place fields work side by side, told apart by a form name that travels
 * with each suggestion. Check boxes open the optional sections, and fields that needn't be asked
 * are hidden. On reading, the values of hidden fields are taken from the record and the check
 * boxes become booleans, then the result leaves with "submit".
 */
import { html } from 'lit-html';
import {
  __,
  CheckboxField,
  context,
  type FieldError,
  type FormValues,
  type FormViewOptions,
  pubsub,
  type TextField,
  type TextFieldOptions,
} from '#framework';
import type { User } from '../../account/models/User';
import { DistrictField } from './DistrictField';
import { PlaceFields } from './PlaceFields';
import { ProfileFormView } from './ProfileFormView';
import type { PickedSuggestion } from './SuggestionComponentView';

/** Where the shopper lives, and the other place for the parcels. */
export type PlaceNumber = 'first' | 'second';

interface Refusal {
  errors: FieldError[];
  form: PlaceNumber;
}

declare module '../../../framework/pubsub' {
  interface AppEvents {
    /** The service refuses one of the two places. */
    'full-user-data-page:blockerError': [refusal: Refusal, user: User];
  }
}

/**
 * Also the list of fields that onAfterGetFieldsValue looks through for hidden ones, so a field
 * that hideKnown may hide has to stand here.
 */
const person: TextFieldOptions[] = [
  { field: 'taxCode', label: 'Codice fiscale', type: 'code', maxLength: 16, addClass: 'required' },
  {
    field: 'phone',
    label: 'Telefono',
    type: 'tel',
    inputmode: 'numeric',
    autocomplete: 'tel-national',
    addClass: 'required',
  },
  {
    field: 'birthDate',
    label: 'Data di nascita',
    type: 'date',
    autocomplete: 'bday',
    addClass: 'required',
  },
];

const recipient: TextFieldOptions[] = [
  { field: 'shippingFirstName', label: 'Nome', addClass: 'required' },
  { field: 'shippingLastName', label: 'Cognome', addClass: 'required' },
  { field: 'shippingPhone', label: 'Telefono mobile', type: 'tel', addClass: 'required' },
];

/**
 * The prefix keeps these names apart from those of the shopper and of the delivery, as all of them
 * share one form.
 */
const company: TextFieldOptions[] = [
  { field: 'billingCompanyName', label: 'Nome e cognome o Ragione Sociale' },
  { field: 'billingVatCode', label: 'Partita IVA', type: 'code', maxLength: 13 },
  { field: 'billingTaxCode', label: 'Codice Fiscale', type: 'code' },
  { field: 'billingTown', label: 'Città' },
];

/** Behind the choice of its province. */
const companyStreet: TextFieldOptions[] = [
  { field: 'billingStreetName', label: 'Indirizzo' },
  { field: 'billingStreetNumber', label: 'Numero civico' },
  { field: 'billingPostalCode', label: 'CAP', type: 'tel', inputmode: 'numeric' },
];

/**
 * Given to the place fields and compared with the formName of a picked suggestion, which is how
 * takeSuggestion finds the right place.
 */
const forms: Record<PlaceNumber, string> = {
  first: 'FormUserDataAddress',
  second: 'FormUserDataShippingAddress',
};

interface OtherPlace {
  /** The check box that opens it. */
  choice: HTMLElement;
  fields: HTMLElement[];
}

interface UserDataForm {
  /** Who the shopper is, and where they live. */
  person: HTMLElement[];
  shipping: OtherPlace;
  /**
   * Left out when the form doesn't ask for an invoice address; lit-html draws nothing for
   * undefined.
   */
  billing?: OtherPlace;
}

const userDataForm = ({ person, shipping, billing }: UserDataForm) => html`
  ${person} ${otherPlace('Indirizzo di spedizione', shipping)}
  ${billing && otherPlace('Indirizzo di fatturazione', billing)}
  <button class="main-action">${__('Salva')}</button>`;

/**
 * The section must come directly after the check box, because addChoice finds it as the next
 * sibling. It starts hidden.
 */
const otherPlace = (title: string, { choice, fields }: OtherPlace) => html`
  ${choice}
  <section hidden><h2>${title}</h2>${fields}</section>`;

/**
 * All that an order needs to know of a shopper. Triggers "submit" with the values: the check boxes
 * say whether parcels and invoice go elsewhere.
 */
export class FormUserDataView extends ProfileFormView<User> {
  declare model: User;

  private places = {
    first: new PlaceFields(this, { formName: forms.first }),
    second: new PlaceFields(this, { formName: forms.second, prefix: 'shipping' }),
  };

  constructor(options: FormViewOptions<User>) {
    super(options);
    // The invoice fields are created even when they won't be drawn, so looking them up by name
    // still works.
    this.addTextFields([...person, ...recipient, ...company, ...companyStreet]);
    this.addSubView('billingDistrict', new DistrictField({ field: 'billingDistrict' }));
    this.addChoice('ckShippingAddress', 'Spedisci ad un indirizzo differente', 'shippingFirstName');
    this.addChoice('ckBillingAddress', 'Fattura ad un indirizzo differente', 'billingCompanyName');
    this.listenTo(pubsub, 'suggestion-component:itemClick', this.takeSuggestion);
    this.listenTo(pubsub, 'suggestion-component:linkClick', this.correctBlocked);
    this.listenTo(
      pubsub,
      'full-user-data-page:blockerError',
      ({ errors, form }: Refusal, user: User) => {
        // The refusal names which of the two places it concerns, and the other one is left
        // untouched.
        if (user === this.model) this.places[form].block(errors);
      },
    );
  }

  onRender(rendered: boolean) {
    if (rendered) return;
    const { first, second } = this.places;
    // Needs nothing but the name, so the province can be slipped in between the two lists of text
    // fields.
    const drawAll = (fields: { field: string }[]) => fields.map(({ field }) => this.draw(field));
    const form = userDataForm({
      person: [...drawAll(person), ...first.elements],
      shipping: {
        choice: this.draw('ckShippingAddress'),
        fields: [...drawAll(recipient), ...second.elements],
      },
      // With digital receipts the checkout asks itself where an invoice should go.
      billing: context.configuration.digitalReceipt()
        ? undefined
        : {
            choice: this.draw('ckBillingAddress'),
            fields: drawAll([...company, { field: 'billingDistrict' }, ...companyStreet]),
          },
    });
    this.renderTemplate(form);
    // All names are passed for the first showing. What the record already knows is hidden after
    // that.
    this.showValues(Object.keys(this.model.attributes));
    this.hideKnown();
  }

  /** What is hidden stands in the record. */
  onAfterGetFieldsValue(values: FormValues) {
    const hidden = person
      .map(({ field }) => field)
      .filter(field => this.getSubView<TextField>(field)!.el.hidden)
      .map(field => [field, this.model.get(field as 'phone')]);
    // The order matters: the record's values for hidden fields replace whatever their inputs gave.
    // A check box counts as true for the string "true" alone, so a missing one gives false.
    return {
      ...values,
      ...Object.fromEntries(hidden),
      ckShippingAddress: values.ckShippingAddress === 'true',
      ckBillingAddress: values.ckBillingAddress === 'true',
    };
  }

  /**
   * The province is called billingDistrictName elsewhere, but its field is registered as
   * billingDistrict; other names pass unchanged.
   */
  findFieldName(name: string) {
    return name === 'billingDistrictName' ? 'billingDistrict' : name;
  }

  onSubmit(values: FormValues) {
    this.trigger('submit', values);
  }

  onFocus(event: FocusEvent) {
    super.onFocus(event);
    context.suggestionComponent.hide();
  }

  onBlur(event: FocusEvent) {
    super.onBlur(event);
    const { suggestionComponent } = context;
    const isChoosing = suggestionComponent.el.contains(event.relatedTarget as Node | null);
    // Stays open while the focus moves into the suggestions themselves, so that the click on one
    // still lands.
    if (!isChoosing) suggestionComponent.hide();
  }

  /** Shows a place in its corrected form, or none. */
  showPlace(number: PlaceNumber, address?: Parameters<PlaceFields['show']>[0]) {
    this.places[number].show(address);
  }

  /** A check box before the section that it opens. */
  private addChoice(field: string, label: string, firstField: string) {
    const choice = new CheckboxField({ field, label: __(label) });
    this.addSubView(field, choice);
    this.listenTo(choice, 'change', (value: string) => {
      // Looked up at the change and not before, since the section is in the page only after the
      // form is drawn.
      const section = choice.el.nextElementSibling as HTMLElement;
      section.hidden = value !== 'true';
      // The focus moves when the section opens; closing it leaves the focus alone.
      if (!section.hidden) this.getSubView<TextField>(firstField)!.focus(250);
    });
  }

  private hideKnown() {
    const { phone, birthDate } = this.model.attributes;
    // The fiscal code is hidden because of the configuration, whether or not the record has one.
    // Phone and birth date are hidden when the record has a value, so a shopper without a phone
    // still sees that field.
    const known = { taxCode: context.configuration.digitalReceipt(), phone, birthDate };
    for (const [field, value] of Object.entries(known)) {
      this.getSubView<TextField>(field)!.el.hidden = Boolean(value);
    }
  }

  private takeSuggestion(item: PickedSuggestion) {
    if (!context.suggestionComponent.serves(this.el)) return;
    // A suggestion with any other form name goes to the first place.
    const isSecond = item.formName === forms.second;
    this.places[isSecond ? 'second' : 'first'].take(item);
  }

  private correctBlocked() {
    if (!context.InfoBanner?.serves(this.el)) return;
    // Both places are tried, since the banner doesn't say which one is refused. The focus goes to
    // the postal code where something was cleared.
    for (const place of Object.values(this.places)) {
      if (place.clearBlocked()) place.views.postalCode.focus(300);
    }
  }
}
