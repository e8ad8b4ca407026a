import { __ } from '#framework';
import { report } from '#shell';
import type { Address } from '../models/Address';
import type { EditorPageOptions } from './EditorPage';
import { FormBillingInfoView } from './FormBillingInfoView';
import { RecordEditorPage } from './RecordEditorPage';

interface BillingInfoPageOptions extends EditorPageOptions<Address> {
  /** Why the products in the cart can only be sold with a fiscal code. */
  fgasTooltipText?: string;
}

/** Edits who gets the invoice. */
export class BillingInfoPage extends RecordEditorPage<Address> {
  declare model: Address;

  constructor(options: BillingInfoPageOptions) {
    super(options, __('Fatturazione'));
    const { fgasTooltipText } = options;
    const form = new FormBillingInfoView({ model: this.model, fgasTooltipText });
    this.addSubView('form', form);
    this.listenTo(form, 'form-edit', this.enableSave);
    report('screenView', { screenType: 'profile', screenName: 'users/edit/billing-info' });
  }

  protected async send() {
    try {
      return await super.send();
    } catch (failure) {
      this.model.set({ countryIso: 'Italia' }); // the server's own word stood there for the request
      throw failure;
    }
  }
}
