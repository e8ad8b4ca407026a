/*
 * Builds the form for a request to the customer service and turns its answers into what the CRM is
 * sent. The chosen request type, held in `status`, drives both halves: `changeStatus` hides the
 * detail fields that the type does not need, and `onAfterGetFieldsValue` drops the same fields
 * from the values. The keys of the imported lists tie options, subviews and codes together.
 */
import { html } from 'lit-html';
import {
  __,
  context,
  env,
  type FormValues,
  type FormViewOptions,
  SelectField,
  type TextFieldOptions,
} from '#framework';
import { ProfileFormView } from '../../profile';
import {
  details,
  type EmailSupport,
  fields,
  orderReasons,
  requestTypes,
} from '../models/EmailSupport';
import { getReturnAddress } from '../models/postInFrame';

interface EmailSupportFormViewOptions extends FormViewOptions<EmailSupport> {
  /** The type of request to begin with. */
  status?: string;
}

/** Asks what a request to the customer service is about. Triggers "submit". */
export class EmailSupportFormView extends ProfileFormView<EmailSupport> {
  status: string;

  constructor({ status = 'ORDER', ...options }: EmailSupportFormViewOptions) {
    super(options);
    this.status = status;
    const type = this.addChoice(fields.requestType, 'Tipologia di richiesta', requestTypes, status);
    this.addChoice(fields.orderReason, 'Tipo di richiesta ordine', orderReasons);
    this.addTextFields(listTextFields());
    this.listenTo(type, 'change', this.changeStatus);
  }

  onRender(rendered: boolean) {
    if (rendered) return;
    // The fields appear in the order of `fields`, whatever the order in which the constructor
    // added them.
    this.renderTemplate(
      html`<section>${Object.values(fields).map(field => this.draw(field))}</section>`,
    );
    // No "change" has come yet for the first type, so its details are set by hand.
    this.changeStatus(this.status);
  }

  /** Shows only what this type of request needs. */
  changeStatus(type: string) {
    this.status = type;
    for (const field of details) {
      // `type` must be a key of `requestTypes`, and each detail must have its subview, or this
      // throws.
      this.getSubView(field)!.el.hidden = !requestTypes[type]!.details.includes(field);
    }
  }

  onSubmit() {
    this.trigger('submit');
  }

  /** What the CRM gets: the fields of this type, and the codes that it files them under. */
  onAfterGetFieldsValue(values: FormValues) {
    const request = requestTypes[this.status]!;
    const reason = orderReasons[String(values[fields.orderReason])];
    // The type's own codes win; without them those of the chosen order reason count, and without a
    // known reason three blanks. Codes of 100, 205 and 324 would fill `type` and the last two
    // fields below, in that order.
    const [type, first, second] = request.codes ?? reason?.codes ?? ['', '', ''];
    // Fields outside `details` pass for each type. A detail passes only if this type lists it, so
    // an old entry in a field that is now hidden is not sent.
    const isSent = ([field]: [string, unknown]) =>
      !details.some(detail => detail === field) || request.details.includes(field);
    return {
      ...Object.fromEntries(Object.entries(values).filter(isSent)),
      orgId: env.SALESFORCE_FORM_ORGID,
      retURL: getReturnAddress(),
      email: values[fields.email]!,
      subject: __('Contatto da FORM ONLINE'),
      type,
      '00N5800000CPGTP': first,
      '00N5800000CPGTe': second,
    };
  }

  private addChoice(
    field: string,
    label: string,
    entries: Record<string, { label: string }>,
    selectedValue?: string,
  ) {
    const choice = new SelectField({
      field,
      label: __(label),
      addClass: 'required',
      invalid: true,
      selectedValue,
      collection: Object.entries(entries).map(([value, entry]) => ({
        value,
        label: __(entry.label),
      })),
    });
    this.addSubView(field, choice);
    return choice;
  }
}

/** Filled with what the profile of a signed-in shopper says. */
function listTextFields(): TextFieldOptions[] {
  // Guests have no profile to read, so `tell` gives them empty strings.
  const user = context.auth.isLoggedIn() ? context.user : undefined;
  const tell = (name: 'firstName' | 'lastName' | 'email' | 'phone') => user?.get(name) ?? '';
  const required = { addClass: 'required' };
  return [
    { ...required, field: fields.orderNumber, label: 'Numero ordine', type: 'code' },
    { ...required, field: fields.cardNumber, label: 'Numero carta Zelvaro Club', type: 'code' },
    { ...required, field: fields.firstName, label: 'Nome', value: tell('firstName') },
    { ...required, field: fields.lastName, label: 'Cognome', value: tell('lastName') },
    { ...required, field: fields.email, label: 'E-mail', type: 'email', value: tell('email') },
    { ...required, field: fields.phone, label: 'Telefono', type: 'tel', value: tell('phone') },
    { field: fields.message, label: 'Messaggio', multiline: true },
  ];
}
