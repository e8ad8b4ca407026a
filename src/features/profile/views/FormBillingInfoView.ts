/*
 * Builds the invoice form and fills it with the help of two suggestion lists. Typing in the town
 * or street field goes through onInputChange to a search, and a chosen suggestion comes back as
 * "selectItem" and is written into the fields. Both lists share one rule for hiding, so opening,
 * focusing and tapping elsewhere all pass through hideLists. Changes of the record are shown again
 * through showValues, while the two codes are checked when their field loses focus.
 */
import { html } from 'lit-html';
import { type FormViewOptions, TextField, type TextFieldOptions } from '#framework';
import { isAlphanumeric, isTaxCode } from '#shell';
import type { Address } from '../models/Address';
import {
  type PlaceSuggestion,
  StreetSuggestions,
  type SuggestionQuery,
  TownSuggestions,
} from '../models/TownSuggestions';
import { AddressSuggestionsListView } from './AddressSuggestionsListView';
import { DistrictField } from './DistrictField';
import { FiscalCodeInputView } from './FiscalCodeInputView';
import { RecordFormView } from './RecordFormView';
import './FormBillingInfoView.css';

interface FormBillingInfoViewOptions extends FormViewOptions<Address> {
  /** Why the products in the cart can only be sold with a fiscal code. */
  fgasTooltipText?: string;
}

const texts: TextFieldOptions[] = [
  { field: 'companyName', label: 'Nome e cognome o Ragione Sociale', autocomplete: 'organization' },
  { field: 'emailPec', label: 'E-mail PEC', type: 'email', autocapitalize: 'off' },
  { field: 'codDestinatario', label: 'Codice destinatario', type: 'code' },
  { field: 'town', label: 'Città', autocomplete: 'off' },
  { field: 'streetName', label: 'Indirizzo', autocomplete: 'off' },
  { field: 'streetNumber', label: 'Numero civico' },
  { field: 'postalCode', label: 'CAP', type: 'tel', inputmode: 'numeric' },
  { field: 'countryIso', label: 'Nazione', disabled: true },
];

/**
 * Kept apart from the other texts because the constructor chooses the class of these two fields at
 * run time.
 */
const codes: TextFieldOptions[] = [
  { field: 'vatCode', label: 'Partita IVA', type: 'code', maxLength: 13 },
  { field: 'taxCode', label: 'Codice fiscale', type: 'code' },
];

const needsCode = 'Il codice fiscale o la partita IVA deve essere specificato';

/** Who gets the invoice, and where. */
export class FormBillingInfoView extends RecordFormView<Address> {
  /**
   * With "declare" no field is created here, so the value that the base constructor has stored
   * isn't overwritten with undefined.
   */
  declare options: FormBillingInfoViewOptions;
  declare model: Address;

  private district: DistrictField;
  /**
   * Runs after super() has returned and before the rest of the constructor, so the lists exist
   * when the constructor starts to listen to them.
   */
  private towns = this.createList('town', new TownSuggestions());
  private streets = this.createList('streetName', new StreetSuggestions());

  constructor(options: FormBillingInfoViewOptions) {
    super(options);
    const { fgasTooltipText } = options;
    this.addTextFields(texts);
    // Copies each entry, because the constant is shared by all forms and must not keep the text of
    // one cart.
    const explainedCodes = codes.map(field => ({ ...field, fgasTooltipText }));
    // An empty text counts as none and gives plain fields without the explaining button.
    this.addTextFields(explainedCodes, fgasTooltipText ? FiscalCodeInputView : TextField);
    this.district = new DistrictField({
      field: 'district',
      selectedValue: this.model.get('district'),
    });
    this.addSubView('district', this.district);
    // The arrow function drops the arguments of the event, since showValues takes names of fields
    // as its argument.
    this.listenTo(this.model, 'change', () => this.showValues());
    this.listenTo(this.towns, 'selectItem', this.takeTown);
    this.listenTo(this.streets, 'selectItem', (place: PlaceSuggestion) =>
      this.write('streetName', place.getStreet().toUpperCase()),
    );
    this.addEvents({ 'click .ui-input, .ui-select-field': 'onBoxClick' });
  }

  addClass() {
    return `${super.addClass()} billing-form`;
  }

  /**
   * Draws once; later renders leave the fields and what was typed in them alone. Each list is put
   * in the same box as the field it serves.
   */
  onRender(rendered: boolean) {
    if (rendered) return;
    const draw = (name: string) => this.draw(name);
    const content = html`
      ${['companyName', 'vatCode', 'taxCode', 'emailPec', 'codDestinatario'].map(draw)}
      ${draw('district')}
      <div class="searched">${draw('town')} ${this.towns.render().el}</div>
      <div class="searched">${draw('streetName')} ${this.streets.render().el}</div>
      ${['streetNumber', 'postalCode', 'countryIso'].map(draw)}`;
    this.renderTemplate(content);
    this.showValues(Object.keys(this.model.attributes));
  }

  onInputChange(event: Event) {
    super.onInputChange(event);
    const { field } = (event.target as HTMLInputElement).dataset;
    if (field === 'town') this.searchTowns();
    if (field === 'streetName') this.searchStreets();
  }

  /**
   * Entering any field closes both lists, so the towns don't stay open while the street is being
   * typed.
   */
  onFocus(event: FocusEvent) {
    super.onFocus(event);
    this.hideLists();
  }

  /**
   * For fields other than the two codes findCodeProblem returns undefined, so a field without a
   * name never reaches invalidateField.
   */
  onBlur(event: FocusEvent) {
    super.onBlur(event);
    const { field } = (event.target as HTMLInputElement).dataset;
    const problem = this.findCodeProblem(field);
    if (problem) this.invalidateField(field!, problem);
  }

  /** A tap beside the text itself. */
  onBoxClick({ target }: Event) {
    if (!(target as Element).matches('input, select')) this.hideLists();
  }

  private getField(name: string) {
    return this.getSubView<TextField>(name)!;
  }

  private read(name: string) {
    return this.getField(name).getValue();
  }

  /**
   * The value is set silently, so the field is entered among the edited ones by hand, and a mark
   * left from the earlier text is cleared.
   */
  private write(name: string, value: string) {
    this.getField(name).setValue(value, { silent: true });
    this.edited.add(name);
    this.clearMark(name);
  }

  /** A hint while the form is filled in. Whether the address can be saved, the record decides. */
  private findCodeProblem(field?: string) {
    if (field !== 'vatCode' && field !== 'taxCode') return undefined;
    const code = this.read(field);
    // One code is enough: an empty VAT number is no problem while the fiscal code is filled in,
    // and the reverse. The message appears when both are empty.
    if (!code) return this.read('vatCode') || this.read('taxCode') ? undefined : needsCode;
    if (field === 'taxCode') {
      // The length is tested first, so 15 characters give the message about length and 16 wrong
      // ones the message about the code itself.
      if (code.length !== 16) return 'Lunghezza necessaria 16 caratteri';
      return isTaxCode(code) ? undefined : 'Codice fiscale errato';
    }
    // Ten characters are refused and eleven go on to the next test. The upper limit isn't tested
    // here; it is the maxLength given to the field.
    if (code.length < 11) return 'Numero di caratteri compreso tra 11 e 13';
    if (isAlphanumeric(code)) return undefined;
    return 'Campo di sole lettere e/o numeri, non deve contenere spazi';
  }

  /**
   * Registers the list under a name of its own, such as "town-suggestions", so that it doesn't
   * take the place of the text field "town". It starts hidden until a search succeeds.
   */
  private createList(field: string, collection: TownSuggestions | StreetSuggestions) {
    const list = new AddressSuggestionsListView({ collection });
    list.el.hidden = true;
    this.addSubView(`${field}-suggestions`, list);
    this.listenTo(list, 'click', this.hideLists);
    return list;
  }

  private hideLists() {
    this.towns.el.hidden = true;
    this.streets.el.hidden = true;
  }

  private searchTowns() {
    const query = this.read('town');
    this.search(this.towns, { query, district: this.district.select.value });
  }

  /**
   * Narrows the streets by the town and province as they stand in the form now, not as they are
   * saved in the record.
   */
  private searchStreets() {
    const query = this.read('streetName');
    const district = this.district.select.value;
    this.search(this.streets, { query, town: this.read('town'), district });
  }

  private search(list: AddressSuggestionsListView, data: SuggestionQuery) {
    const { collection } = list;
    // Two letters hide the list without asking the server; from the third on, each edit fetches
    // anew and the list is shown on success.
    if (data.query.length < 3) {
      list.el.hidden = true;
      return;
    }
    collection.fetch({ data, reset: true, success: () => list.show() });
  }

  private takeTown(place: PlaceSuggestion) {
    const { select } = this.district;
    this.write('town', place.getTown().toUpperCase());
    // A province that the shopper has already chosen stays, even if the suggestion names another.
    if (select.value) return;
    select.value = place.getDistrict();
    // Setting the value from code fires no event in the browser, so one is sent by hand, and it
    // bubbles to reach listeners further up.
    select.dispatchEvent(new Event('change', { bubbles: true }));
  }
}
