/*
 * Builds a form for the car and a note from a ClickAndDrive model, and writes each change straight
 * back to that model. The "submit" event therefore carries no data: a listener reads the model.
 */
import { html } from 'lit-html';
import { __, FormView, type FormViewOptions, TextField } from '#framework';
import type { ClickAndDrive } from '../models/ClickAndDrive';

/** How the staff recognise the shopper. Triggers "submit". */
export class VehicleForm extends FormView<ClickAndDrive> {
  private fields: TextField[];

  constructor(options: FormViewOptions<ClickAndDrive>) {
    super(options);
    const { brand, model, licensePlate, otherInfo } = this.model.attributes;
    const notes = new TextField({ field: 'otherInfo', label: __('Note'), value: otherInfo });
    // Without a plate only the note is asked for. The note is in both lists, so fields is never
    // empty, which onRender relies on when it focuses the first one.
    this.fields = this.model.hasPlate()
      ? [
          createField('brand', __('Marca'), brand),
          createField('model', __('Modello'), model),
          createField('licensePlate', __('Targa'), licensePlate),
          notes,
        ]
      : [notes];
    for (const field of this.fields) this.addSubView(field.options.field, field);
    // Who goes back a step finds it all again.
    this.listenTo(this, 'change', () => this.model.set(this.getFieldsValue()));
  }

  addClass() {
    return 'vehicle-form';
  }

  onRender() {
    const form = html`
      <h2>Compila le seguenti informazioni</h2>
      ${this.fields.map(({ el }) => el)}
      <button>Conferma</button>`;
    this.renderTemplate(form);
    // The template has just placed the elements of the fields; their contents are rendered here.
    for (const field of this.fields) field.render();
    this.fields[0]!.focus(400); // the page has come in by then
  }

  onSubmit() {
    this.trigger('submit');
  }
}

const createField = (field: string, label: string, value?: string) =>
  new TextField({ field, label, value, addClass: 'required' });
