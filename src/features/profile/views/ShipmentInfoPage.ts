/*
 * Lets the shopper edit a shipping address, has it checked by the address service and then saves
 * it. A save first copies the form into the model; the service's answer then leads to the saving,
 * to a page of suggestions or to a blocker error. The suggestions page replies through `pubsub`,
 * with the address it was about. A finished save closes this page and then updates the order's own
 * address, if there is one.
 */
import { __, askForAnswer, type Model, pubsub } from '#framework';
import { coverApp, report, whileBusy } from '#shell';
import { prepareAddressHelp } from '../controllers/prepareAddressHelp';
import type { Address, AddressAttributes } from '../models/Address';
import type { AddressSuggestion } from '../models/EgonAddresses';
import { normalizeAddress } from '../models/normalizeAddress';
import { addDistrict } from '../models/tidyPlace';
import { EditorPage, type EditorPageOptions } from './EditorPage';
import { EgonAddressesSuggestionsPage } from './EgonAddressesSuggestionsPage';
import { FormShipmentInfoView } from './FormShipmentInfoView';

declare module '../../../framework/pubsub' {
  interface AppEvents {
    /** The shopper gives an address up and wants to begin another one. */
    'shipment-info-page:newAddress': [page: ShipmentInfoPage];
  }
}

export interface ShipmentInfoPageOptions extends EditorPageOptions<Address> {
  /** Checks the address at once, without an edit. */
  normalize?: boolean;
  /** The address in the book that an order uses: it changes too. */
  associatedAddressToOrder?: Address;
}

/**
 * Runs once, at import; the translation happens at each use.
 */
const loss = "l'indirizzo non è stato salvato";

/** Edits where parcels go. The address service has its say before anything is saved. */
export class ShipmentInfoPage extends EditorPage<Address> {
  /**
   * `declare` only narrows the inherited type. A plain field could reset to undefined what the
   * parent's constructor has assigned.
   */
  declare options: ShipmentInfoPageOptions;
  declare model: Address;

  private form: FormShipmentInfoView;
  /** The place whose number the shopper stands by. */
  private ignoredPlace?: string;

  constructor(options: ShipmentInfoPageOptions) {
    super(options, __('Spedizione'));
    prepareAddressHelp();
    this.form = new FormShipmentInfoView({ model: this.model });
    this.addSubView('form', this.form);
    this.listenTo(this.form, 'form-edit', this.enableSave);
    this.listenTo(this.form, 'ignore', this.ignoreWarning);
    this.listenTo(pubsub, 'suggestion-page:saveSuggestionAddress', this.checkAgain);
    this.listenTo(pubsub, 'suggestion-page:saveCurrentAddress', this.insist);
    this.listenTo(pubsub, 'suggestion-page:newAddress', (_options, address) => {
      if (address === this.model) this.beginAnother();
    });
    report('screenView', { screenType: 'profile', screenName: 'users/edit/shipment-info' });
  }

  onRender(rendered: boolean) {
    super.onRender(rendered);
    if (rendered || !this.options.normalize) return;
    // Nothing was typed, so no "form-edit" has enabled saving yet. The timer isn't cancelled when
    // the page goes away, hence the look at `destroyed`.
    setTimeout(() => {
      if (this.destroyed) return;
      this.enableSave();
      this.onSave();
    }, 200);
  }

  /**
   * The model takes the values before it is validated, since the rules apply to the whole address.
   * Until a warning is ignored `ignoredPlace` is undefined, which equals no described place, so
   * the service is asked.
   */
  async onSave() {
    this.closeKeyboard();
    const values = addDistrict(this.form.getFieldsValue() as Partial<AddressAttributes>);
    // The form gives this flag as text. It wins over the district that `addDistrict` has left in
    // the values.
    if (values.isSanMarino === 'true') values.district = 'SM';
    this.model.set({ ...values, countryIso: 'it', shippingAddress: true });
    if (!this.model.isValid({ validateTaxCode: false })) return;
    if (this.ignoredPlace === this.describePlace()) await this.saveAddress();
    else await this.normalize();
  }

  onDestroy() {
    super.onDestroy();
    pubsub.trigger('shipment-info-page:clearSuggestions');
  }

  private normalize() {
    return coverApp(this.askService());
  }

  /**
   * The service's changes go into the model before the branches, so the save, the suggestions and
   * the error all work with the changed address. An answer other than 'use' or 'choose' counts as
   * a refusal.
   */
  private async askService() {
    const { next, changes, suggestions } = await normalizeAddress(this.model.attributes);
    const isSanMarino = this.model.get('isSanMarino') === 'true';
    // A district from the service would undo the one set in `onSave`: for San Marino, { district:
    // 'RN' } is stored as 'SM'. Changes without a district pass as they are.
    this.model.set(changes.district && isSanMarino ? { ...changes, district: 'SM' } : changes);
    if (next === 'use') await this.saveAddress();
    else if (next === 'choose') this.showSuggestions(suggestions);
    else pubsub.trigger('shipment-info-page:blockerError', this.model.blockerError(), this.model);
  }

  private showSuggestions(suggestions?: AddressSuggestion[]) {
    const { state, model, isSmartphone } = this;
    const page = new EgonAddressesSuggestionsPage({
      state,
      model,
      suggestions,
      swipeBack: isSmartphone,
    });
    this.viewstack.pushView(page, { animated: true });
  }

  /**
   * `pubsub` is shared by the whole app, so the address itself tells whether this page is meant.
   */
  private checkAgain(address: Model) {
    if (address === this.model) this.normalize();
  }

  private insist(address: Model) {
    if (address === this.model) this.saveAddress();
  }

  /**
   * The listener must be there before `close`, which may pop the page at once. The event goes out
   * only when the page has left the stack.
   */
  private beginAnother() {
    this.once('pop', () => pubsub.trigger('shipment-info-page:newAddress', this));
    this.close();
  }

  /**
   * Without a true result from `send` the page stays open with its form, and the order's address
   * isn't touched.
   */
  private async saveAddress() {
    if (!(await whileBusy(this.send(), { loss: __(loss) }))) return;
    this.close();
    this.changeOrderAddress();
  }

  /**
   * `validate: false` keeps the save from validating again, this time without the exemption that
   * `onSave` makes for the tax code. If the request is rejected, neither `takeOver` nor the notice
   * runs.
   */
  private async send() {
    const { model } = this;
    const answer = await askForAnswer<object>(handlers =>
      model.save(null, { ...handlers, validate: false }),
    );
    await this.takeOver();
    pubsub.trigger('notify', answer);
    return true;
  }

  /** The order's address is another record of the same place. */
  private changeOrderAddress() {
    const { associatedAddressToOrder: address } = this.options;
    if (!address) return;
    // Not awaited: the event below goes out before the server has answered.
    address.save(this.model.getPlace(), { validate: false });
    address.trigger('from:shipment-info-page:pop-page-after-save', true);
  }

  /** Saves that the number is right. What was typed since stays in the form. */
  private ignoreWarning() {
    this.enableSave();
    // Taken from the model, not from the fields: a street that is typed but not yet saved makes a
    // different place at the next `onSave`.
    this.ignoredPlace = this.describePlace();
    // `send` rather than `saveAddress`, which would close the page over the unsaved text.
    whileBusy(this.send(), { loss: __(loss) });
  }

  /**
   * A text that is equal only for the same five values. The array keeps their borders: ["1","23"]
   * and ["12","3"] differ, though both join to "123".
   */
  private describePlace() {
    const { districtName, town, streetName, streetNumber, postalCode } = this.model.attributes;
    return JSON.stringify([districtName, town, streetName, streetNumber, postalCode]);
  }
}
