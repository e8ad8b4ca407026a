import { html } from 'lit-html';
import { __, type FormValues, FormView, type FormViewOptions, TextField } from '#framework';
import type { ClickAndDrive } from '../models/ClickAndDrive';

/** Asks for the code of the store. Triggers "submit" when there is one. */
export class QRCodeForm extends FormView<ClickAndDrive> {
  private field = new TextField({
    field: 'qrcode',
    type: 'code',
    label: __('Codice negozio'),
    autocapitalize: 'characters',
    invalid: true,
  });

  constructor(options: FormViewOptions<ClickAndDrive>) {
    super(options);
    this.addSubView('qrcode', this.field);
  }

  addClass() {
    return 'qrcode-form';
  }

  onRender() {
    this.renderTemplate(html`${this.field.el}<button>Conferma</button>`);
    this.field.render().focus(400); // the page has come in by then
  }

  onSubmit(values: FormValues) {
    this.model.set(values);
    if (this.model.isValid({ onlyQRCode: true })) this.trigger('submit');
  }
}
