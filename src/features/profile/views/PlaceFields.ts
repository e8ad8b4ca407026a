import { __, context, type FieldError, type FormView } from '#framework';
import { hideInfoBanner, showInfoBanner } from '#shell';
import type { PlaceCodes } from '../models/EgonAddresses';
import { addPrefix } from '../models/fieldNames';
import { FormAddressInputView } from './FormAddressInputView';
import type { PickedSuggestion } from './SuggestionComponentView';

const labels = {
  postalCode: 'CAP',
  districtName: 'Provincia',
  town: 'Città',
  streetName: 'Indirizzo',
  streetNumber: 'Numero civico',
};

export type PlaceField = keyof typeof labels;

const names = Object.keys(labels) as PlaceField[];

/** What the address service finds. Only the shopper knows the house. */
const foundNames = names.filter(name => name !== 'streetNumber');

interface PlaceFieldsOptions {
  /** Stands before the names of the fields: "shipping" makes "shippingTown". */
  prefix?: string;
  /** Tells the places of a form apart. */
  formName?: string;
  codes?: PlaceCodes;
}

/** The fields for a place, which the address service helps to fill in. */
export class PlaceFields {
  readonly views = {} as Record<PlaceField, FormAddressInputView>;
  private codes: PlaceCodes;

  constructor(
    private form: FormView,
    private options: PlaceFieldsOptions = {},
  ) {
    const { prefix = '', codes = {} } = options;
    this.codes = codes;
    for (const name of names) {
      const isPostalCode = name === 'postalCode';
      const view = new FormAddressInputView({
        field: addPrefix(prefix, name),
        label: __(labels[name]),
        type: isPostalCode ? 'tel' : 'text',
        inputmode: isPostalCode ? 'numeric' : undefined,
        autocomplete: 'off', // the browser's own list would cover the suggestions
        addClass: 'required',
        invalid: true,
      });
      this.views[name] = view;
      form.addSubView(view.options.field, view);
      form.listenTo(view, 'change', (event: Event) => this.onChange(name, event));
    }
  }

  get elements() {
    return names.map(name => this.views[name].render().el);
  }

  /** The field that an input of the form belongs to. */
  findName(input: EventTarget | null) {
    return names.find(name => this.views[name].input === input);
  }

  /** Fills in the place that the shopper has tapped, and gives what is there now. */
  take(item: PickedSuggestion): Record<PlaceField, string> {
    const typed = this.views.postalCode.getValue();
    const postalCode = item.postalCode || (item.streetName ? typed : '');
    const values = { ...item, postalCode };
    for (const name of foundNames) this.fill(name, values[name], Boolean(item[name]));
    const { egonCodeTown, egonCodeProv, egonCodeStreet } = item;
    this.codes = { egonCodeTown, egonCodeProv, egonCodeStreet };
    return values;
  }

  /** Shows an address in place of what was typed. */
  show(address: Partial<Record<PlaceField, string | null>> = {}) {
    for (const name of names) this.fill(name, address[name] ?? '');
  }

  /** Marks what the service refuses, and says so. */
  block(errors: FieldError[]) {
    for (const { field, message } of errors) {
      this.form.invalidateField(field, message);
      names
        .map(name => this.views[name])
        .find(view => view.options.field === field)
        ?.setMark('blocker-error');
    }
    const link = `<u class="js-link-click">${__('modifica i dati evidenziati')}</u>`;
    showInfoBanner({
      text: `${__('L’indirizzo non è corretto.')}<br>${__('Per favore')} ${link}`,
      type: 'alert',
      source: this.form.el,
    });
  }

  /** A refused address begins anew. Says whether it was one. */
  clearBlocked() {
    if (this.views.postalCode.mark !== 'blocker-error') return false;
    hideInfoBanner();
    this.show();
    return true;
  }

  fill(name: PlaceField, value: string, isKnown = false) {
    const view = this.views[name];
    view.setValue(value, { silent: true });
    view.setMark(isKnown ? 'normalized' : undefined);
    this.form.clearMark(view.options.field);
  }

  /** Only typing asks: a field also tells of its first value, and once more when it is left. */
  private onChange(name: PlaceField, event: Event) {
    if (!event.target || event.type !== 'input' || name === 'streetNumber') return;
    const value = this.views[name].getValue();
    if (!value && name === 'districtName') this.codes.egonCodeProv = '';
    if (!value && (name === 'districtName' || name === 'town')) this.codes.egonCodeTown = '';
    const { formName } = this.options;
    context.suggestionComponent.getSuggestions(event, { formName, ...this.codes });
  }
}
