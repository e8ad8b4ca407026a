/*
 * Edits a delivery address and keeps it in step with the address suggestions. The fields of the
 * place are held by PlaceFields, and their marks show what is known of each text. Suggestions,
 * banners and refusals arrive over the shared pubsub, so each handler first makes sure that the
 * event concerns this form or its record. Whether the place is in San Marino is kept as a flag
 * beside the fields, worked out again on blur and on changes of the record, and added to the
 * values when the form is read.
 */
import { html } from 'lit-html';
import {
  context,
  type FieldError,
  type FormValues,
  type FormViewOptions,
  pubsub,
  type TextFieldOptions,
} from '#framework';
import { type Address, isStreetNumber } from '../models/Address';
import { checkIfCAPbelongsToSanMarino, isSanMarino } from '../models/EgonAddresses';
import { type PlaceField, PlaceFields } from './PlaceFields';
import { ProfileFormView } from './ProfileFormView';
import type { PickedSuggestion } from './SuggestionComponentView';

/**
 * Adds the event to the types of pubsub, so that its arguments are checked; it has no effect at
 * run time.
 */
declare module '../../../framework/pubsub' {
  interface AppEvents {
    /** The service refuses an address, for what stands in these fields. */
    'shipment-info-page:blockerError': [errors: FieldError[], address: Address];
  }
}

const people: TextFieldOptions[] = [
  { field: 'firstName', label: 'Nome', autocomplete: 'given-name', addClass: 'required' },
  { field: 'lastName', label: 'Cognome', autocomplete: 'family-name', addClass: 'required' },
  {
    field: 'phone',
    label: 'Telefono mobile',
    type: 'tel',
    autocomplete: 'tel-national',
    addClass: 'required',
  },
];

/**
 * Where parcels go. Triggers "form-edit" at every edit, and "ignore" when the shopper stands by the
 * number of the house.
 */
export class FormShipmentInfoView extends ProfileFormView<Address> {
  declare model: Address;

  private place: PlaceFields;
  /** The town that the postal code was chosen for. */
  private previousTown?: string;
  private isSanMarino: boolean;

  constructor(options: FormViewOptions<Address>) {
    super(options);
    const { attributes } = this.model;
    // The record and the place fields name the same codes differently: egonCodeCity becomes
    // egonCodeTown, and egonCodeDepartment becomes egonCodeProv.
    this.place = new PlaceFields(this, {
      codes: {
        egonCodeTown: attributes.egonCodeCity,
        egonCodeProv: attributes.egonCodeDepartment,
        egonCodeStreet: attributes.egonCodeStreet,
      },
    });
    this.previousTown = attributes.town;
    // The record holds a string, so "false" must be compared and not just tested for being truthy.
    this.isSanMarino = attributes.isSanMarino === 'true';
    this.addTextFields([...people, { field: 'note', label: 'Presso' }]);
    this.listenTo(this.model, 'change', this.followModel);
    this.listenTo(pubsub, 'suggestion-component:itemClick', this.takeSuggestion);
    this.listenTo(pubsub, 'suggestion-component:setAsNormalized', this.markField);
    this.listenTo(pubsub, 'suggestion-component:linkClick', this.correctBlocked);
    this.listenTo(pubsub, 'suggestion-component:ignoreClick', this.ignoreWarning);
    this.listenTo(pubsub, 'shipment-info-page:blockerError', (errors, address) => {
      // Several forms may hear this event; the one that holds the refused record reacts.
      if (address === this.model) this.place.block(errors);
    });
  }

  onRender(rendered: boolean) {
    if (rendered) return;
    const names = people.map(({ field }) => this.draw(field));
    this.renderTemplate(html`${names} ${this.place.elements} ${this.draw('note')}`);
    this.showValues(Object.keys(this.model.attributes));
    this.showDoubts();
  }

  onAfterGetFieldsValue(values: FormValues) {
    // Written back as a string, in the form in which the constructor reads it. No input holds this
    // value, so it would be lost otherwise.
    return { ...values, isSanMarino: String(this.isSanMarino) };
  }

  onInputChange(event: Event) {
    super.onInputChange(event);
    const { postalCode, streetNumber } = this.place.views;
    // Longer input is cut to the first five characters: "1234567" becomes "12345". This happens
    // before "form-edit", so listeners find the shortened code.
    if (event.target === postalCode.input && postalCode.getValue().length > 5) {
      postalCode.setValue(postalCode.getValue().slice(0, 5), { silent: true });
    }
    if (event.target === streetNumber.input) this.checkNumber();
    this.trigger('form-edit');
  }

  onFocus(event: FocusEvent) {
    super.onFocus(event);
    context.suggestionComponent.hide();
    const name = this.place.findName(event.target);
    // Going to the street or its number leaves a refusal standing; going to another field of the
    // place clears it.
    if (name && name !== 'streetName' && name !== 'streetNumber') this.place.clearBlocked();
  }

  onBlur(event: FocusEvent) {
    super.onBlur(event);
    const { suggestionComponent } = context;
    const name = this.place.findName(event.target);
    // When the focus moves into the suggestions, the shopper is picking one. Hiding them now would
    // take them away before the click arrives.
    const isChoosing = suggestionComponent.el.contains(event.relatedTarget as Node | null);
    if (!name || name === 'streetNumber' || isChoosing) return;
    suggestionComponent.hide(this.place.views[name]);
    this.checkSanMarino();
  }

  onInvalid(model: Address) {
    super.onInvalid(model);
    for (const view of Object.values(this.place.views)) {
      // Takes away just this mark; the others stay.
      if (view.mark === 'unknown') view.setMark();
    }
  }

  /** When the keyboard has closed meanwhile, and nobody has gone on to another field. */
  selectInputAfterNormalizedAction(name: PlaceField) {
    setTimeout(() => {
      if (!this.el.contains(document.activeElement)) this.place.views[name].input.focus();
    }, 300);
  }

  /** What was typed since stays. */
  private followModel() {
    this.showValues();
    this.showDoubts();
  }

  private showDoubts() {
    const { streetNumber } = this.place.views;
    // Without warnings only the warning mark is removed, so a number marked as normalized keeps
    // its mark.
    if (this.model.get('warnings')?.length) streetNumber.setMark('ui-form-warning');
    else if (streetNumber.mark === 'ui-form-warning') streetNumber.setMark();
    this.checkSanMarino();
  }

  private takeSuggestion(item: PickedSuggestion) {
    // The suggestion component is shared, so a pick made for another form is ignored here.
    if (!context.suggestionComponent.serves(this.el)) return;
    const values = this.place.take(item);
    this.place.fill('streetNumber', item.streetNumber, Boolean(item.streetNumber));
    this.handleSanMarino(item.isSanMarino);
    this.trigger('form-edit');
    // Finds the first field of the place that the suggestion left empty, in the order of the
    // views, and sends the shopper there. If all are filled, the focus isn't moved.
    const next = (Object.keys(this.place.views) as PlaceField[]).find(name => !values[name]);
    if (!next) return;
    this.place.views[next].input.focus();
    this.selectInputAfterNormalizedAction(next);
  }

  private markField({ field, present }: { field: string; present: boolean }) {
    // The event names the field by the id of its input. An id that belongs to another form matches
    // nothing and is passed over.
    const view = Object.values(this.place.views).find(({ input }) => input.id === field);
    view?.setMark(present ? 'normalized' : 'unknown');
  }

  private checkNumber() {
    const { streetNumber, streetName } = this.place.views;
    // A number counts as known only on a street that is itself normalized. Otherwise any mark
    // goes, a warning about the earlier number included.
    const isKnown = isStreetNumber(streetNumber.getValue()) && streetName.mark === 'normalized';
    streetNumber.setMark(isKnown ? 'normalized' : undefined);
  }

  private correctBlocked() {
    if (!context.InfoBanner?.serves(this.el)) return;
    if (this.place.clearBlocked()) this.selectInputAfterNormalizedAction('postalCode');
  }

  private ignoreWarning() {
    if (!context.InfoBanner?.serves(this.el)) return;
    // The warnings go before "ignore" is triggered, so whoever saves on that event finds a record
    // without them.
    this.model.set({ warnings: undefined });
    this.trigger('ignore');
  }

  /** Whether the place is still in that republic, which the shopper may have left by typing. */
  private checkSanMarino() {
    const { postalCode, town } = this.place.views;
    const reference = context.suggestionComponent.getLastItem()?.town || this.previousTown;
    // With no town to compare with, the flag stays as it was.
    if (!reference) return;
    const isThere =
      checkIfCAPbelongsToSanMarino(postalCode.getValue()) >= 0 &&
      isSanMarino(reference) &&
      isSanMarino(town.getValue());
    // Remembers the new town, so that the next check without a suggestion compares with it and not
    // with the one left behind.
    if (!isThere) this.previousTown = town.getValue();
    this.handleSanMarino(isThere);
  }

  private handleSanMarino(isThere: boolean) {
    const { districtName } = this.place.views;
    this.isSanMarino = isThere;
    // Goes through setMark, which also decides whether the field can be edited. Leaving removes
    // this mark alone and spares any other.
    if (isThere) districtName.setMark('san-marino');
    else if (districtName.mark === 'san-marino') districtName.setMark();
  }
}
