import { __, askForAnswer, pubsub } from '../../framework';
import { report, whileBusy } from '../../shell';
import type { Address, AddressAttributes } from '../models/Address';
import { EditorPage, type EditorPageOptions } from './EditorPage';
import { FormBillingInfoView } from './FormBillingInfoView';

export interface BillingInfoPageOptions extends EditorPageOptions<Address> {
  /** Why the products in the cart can only be sold with a fiscal code. */
  fgasTooltipText?: string;
}

/** Edits who gets the invoice. */
export class BillingInfoPage extends EditorPage<Address> {
  declare model: Address;

  private form: FormBillingInfoView;
  /** Something was typed that the server doesn't have yet. */
  private isUnsaved = false;

  constructor(options: BillingInfoPageOptions) {
    super(options, __('Fatturazione'));
    const { fgasTooltipText } = options;
    this.form = new FormBillingInfoView({ model: this.model, fgasTooltipText });
    this.addSubView('form', this.form);
    this.listenTo(this.form, 'form-edit', this.enableSave);
    report('screenView', { screenType: 'profile', screenName: 'users/edit/billing-info' });
  }

  async onSave() {
    const { model } = this;
    this.closeKeyboard();
    const changes = this.form.getFieldsValue() as Partial<AddressAttributes>;
    this.isUnsaved ||= Object.keys(changes).length > 0;
    model.set(changes);
    if (!model.isValid()) return;
    if (this.isUnsaved && !(await whileBusy(this.send()))) return;
    this.close();
  }

  private async send() {
    const { model } = this;
    try {
      const answer = await askForAnswer<object>(handlers => model.save(null, handlers));
      this.takeOver();
      pubsub.trigger('notify', answer);
      return true;
    } catch (failure) {
      model.set({ countryIso: 'Italia' }); // the server's own word stood there for the request
      throw failure;
    }
  }
}
