import { __, AppModel, env } from '#framework';
import { type FieldCheck, findErrors } from '#shell';
import { postInFrame } from './postInFrame';

/** What the CRM calls the fields of a request. */
export const fields = {
  requestType: 'ticketCategory',
  orderNumber: '00N5800000CPGTw',
  orderReason: 'orderRequestReason',
  cardNumber: '00N5800000CPGTT',
  firstName: '00N5800000CPGTs',
  lastName: '00N5800000CPGTX',
  email: '00N5800000CPGTi',
  phone: '00N5800000CPGUO',
  message: 'description',
} as const;

/** What the CRM files a case under. */
type CaseCodes = [type: string, first: string, second: string];

interface RequestType {
  label: string;
  /** What must be told beside the shopper's name and addresses. */
  details: string[];
  codes?: CaseCodes;
}

const { orderNumber, orderReason, cardNumber } = fields;

export const requestTypes: Record<string, RequestType> = {
  ORDER: { label: 'Ordini e resi', details: [orderNumber, orderReason] },
  MP_CLUB: { label: 'Zelvaro club', details: [cardNumber], codes: ['104', '', ''] },
  STORE_PURCHASE: {
    label: 'Acquisto su punto vendita',
    details: [],
    codes: ['101', '243', ''],
  },
  BILLING: { label: 'Fatturazione', details: [orderNumber], codes: ['100', '205', '324'] },
};

export const orderReasons: Record<string, { label: string; codes: CaseCodes }> = {
  STATUS: { label: "Stato dell'ordine", codes: ['100', '213', ''] },
  CANCELLATION: { label: 'Annulla ordine', codes: ['100', '200', ''] },
  DELIVERY_TIME: { label: 'Tempi di consegna', codes: ['100', '212', '339'] },
  RETURN: { label: 'Reso', codes: ['100', '210', '331'] },
  OTHER: { label: 'Altro', codes: ['103', '224', ''] },
};

/** All that only some types of request tell. */
export const details = [orderNumber, orderReason, cardNumber];

const missing: Record<string, string> = {
  [fields.requestType]: 'La tipologia di richiesta deve essere specificato!',
  [orderNumber]: 'Il numero ordine deve essere specificato!',
  [orderReason]: 'Il tipo di richiesta ordine deve essere specificato!',
  [cardNumber]: 'Zelvaro Card deve essere specificato!',
  [fields.firstName]: 'Il nome deve essere specificato!',
  [fields.lastName]: 'Il cognome deve essere specificato!',
  [fields.email]: "L'e-mail deve essere specificata!",
  [fields.phone]: 'Il telefono deve essere specificato!',
};

interface Handlers {
  success(answer: object): void;
  error(failure: Error): void;
}

/** A request to the customer service, by the names that its CRM gives to the fields. */
export class EmailSupport extends AppModel<Record<string, string>> {
  url() {
    return `${env.SALESFORCE_FORM_SUBMIT_URL}/servlet/servlet.WebToCase?encoding=UTF-8`;
  }

  validate(values: Record<string, string>) {
    const type = requestTypes[values[fields.requestType]!];
    const isNeeded = (field: string) =>
      !details.some(detail => detail === field) || type?.details.includes(field);
    return findErrors(
      Object.entries(missing).map(
        ([field, message]): FieldCheck => [field, isNeeded(field) && !values[field] && message],
      ),
    );
  }

  /** The CRM takes nothing but the form of a web page. */
  sync(_method: string, _model: this, { success, error }: Handlers) {
    const problem = 'Non è stato possibile inviare la tua richiesta, riprova più tardi';
    postInFrame(this.url(), this.attributes as Record<string, string>).then(
      () => success({}),
      () => error(new Error(__(problem))),
    );
    return undefined as unknown as JQueryXHR; // there is no request to abort
  }
}
