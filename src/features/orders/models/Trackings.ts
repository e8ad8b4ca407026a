import { isValid, lightFormat, parseISO } from 'date-fns';
import { __, AppCollection, AppModel, encodeSegment } from '#framework';
import { stripTags } from '#shell';
import type { User } from '../../account/models/User';
import type { Order } from './Order';

/** What the carrier has told of a parcel. */
export interface TrackingStep {
  /** The carrier's own text, without markup. */
  originalStatus: string;
  /** The phase that it means, or the text itself in small letters. */
  statusCode: string;
  /** What the phase means to the shopper, at length and in short. */
  status: string;
  shortStatus: string;
  /** Such as "5 marzo 2021 9.07", and its two halves: empty when nobody knows. */
  date_formated: string;
  day_formated: string;
  time_formated: string;
  date?: string;
}

interface TrackingAttributes {
  id: string | number;
  /** The latest one comes first. */
  steps?: TrackingStep[];
  /** The step that stands for the whole way. */
  status_data: TrackingStep;
  status?: string;
  /** A number that tells how far the parcel is. */
  internal_status_id?: string;
  carrier_tracking_link?: string;
  /** The code of the product stands in one of these. */
  codice_art?: string | number;
  descr_art?: string | number;
  descr_art_long?: string;
}

interface TrackingRecord extends Omit<Partial<TrackingAttributes>, 'steps'> {
  steps?: { msg?: string; date?: string }[];
}

/** Where a parcel is. */
export class Tracking extends AppModel<TrackingAttributes> {
  static readonly TRACKING_STATUS_INIT = 'acquisizione ordine';
  static readonly TRACKING_STATUS_UNDER_PROCESSING_FROM_CENTRAL_WAREHOUSE =
    'in lavorazione dal magazzino centrale';
  static readonly TRACKING_STATUS_UNDER_PROCESSING = 'in lavorazione';
  static readonly TRACKING_STATUS_SEND_TO_HUB = "spedito dal magazzino centrale verso l'hub locale";
  static readonly TRACKING_STATUS_RECEIVED_HUB = "ricevuto dall'hub locale";
  static readonly TRACKING_STATUS_IN_PROGRAMMING = 'consegna in programmazione';
  static readonly TRACKING_STATUS_PROGRAMMED = 'consegna programmata';
  static readonly TRACKING_STATUS_MISSED_SHIPPED = 'consegna saltata';
  static readonly TRACKING_STATUS_RETURN = 'reso';
  static readonly TRACKING_STATUS_FAILED = 'consegna non eseguita';
  static readonly TRACKING_STATUS_COMPLETED = 'consegna eseguita';

  parse(record: TrackingRecord) {
    if (!(record instanceof Object)) return record;
    super.parse(record);
    const steps = record.steps?.map(step => this.readStep(step));
    const status_data = record.status_data ?? steps?.[0] ?? describeStatus(record.status);
    return { ...record, steps, status_data } as TrackingAttributes;
  }

  /** What a phase means to the shopper. */
  humanizeStatus(code: string, kind?: 'long' | 'short') {
    const phase = phases.find(([text]) => text === code);
    const [, long = capitalize(code), short = long] = phase ?? [];
    return __(kind === 'long' ? long : short);
  }

  /** The carrier's own page about it. */
  getBRTLink() {
    return this.get('carrier_tracking_link')?.trim() || null;
  }

  private readStep({ msg, ...step }: { msg?: string; date?: string }): TrackingStep {
    const text = typeof msg === 'string' ? msg : '';
    const originalStatus = stripTags(text.replace(/<br\s*\/?>/gi, ' '));
    const lowerCased = originalStatus.toLowerCase();
    const [statusCode = lowerCased] = phases.find(([phase]) => lowerCased.includes(phase)) ?? [];
    return {
      ...step,
      originalStatus,
      statusCode,
      status: this.humanizeStatus(statusCode, 'long'),
      shortStatus: this.humanizeStatus(statusCode, 'short'),
      ...writeDate(step.date),
    };
  }
}

/** Where the parcels of an order are. */
export class Trackings extends AppCollection<Tracking> {
  declare parent: Order;
  declare user: User;

  preinitialize(_records?: object[], { parent, user }: { parent?: Order; user?: User } = {}) {
    if (!parent) throw new Error('Trackings require order model');
    this.model = Tracking;
    this.parent = parent;
    this.user = user!;
  }

  url() {
    return this.user.getResourceUrl(`tracking/${encodeSegment(this.parent.get('code'))}`);
  }

  params() {
    return { fields: 'FULL' };
  }

  parse(answer?: { trackingOrderList?: ({ data?: object[] } | null)[] }) {
    const shipments = answer?.trackingOrderList;
    if (!Array.isArray(shipments)) return [];
    return shipments.flatMap(shipment => (Array.isArray(shipment?.data) ? shipment.data : []));
  }
}

/**
 * What a carrier's text can hold, and what that means at length and in short: the same, or the text
 * itself, when nothing else is given. The first that is found counts.
 */
const phases: [text: string, long?: string, short?: string][] = [
  [Tracking.TRACKING_STATUS_INIT, 'Ordinato'],
  ['conferma ordine', 'Confermato'],
  [
    Tracking.TRACKING_STATUS_UNDER_PROCESSING_FROM_CENTRAL_WAREHOUSE,
    'Prelevato dal magazzino',
    'Spedito',
  ],
  [Tracking.TRACKING_STATUS_UNDER_PROCESSING, 'Prelevato dal magazzino', 'Spedito'],
  [Tracking.TRACKING_STATUS_SEND_TO_HUB, 'Spedito'],
  [Tracking.TRACKING_STATUS_RECEIVED_HUB, 'Pronto per la consegna', 'Spedito'],
  [Tracking.TRACKING_STATUS_IN_PROGRAMMING, 'In consegna'],
  [Tracking.TRACKING_STATUS_PROGRAMMED, 'In consegna'],
  [Tracking.TRACKING_STATUS_MISSED_SHIPPED],
  [Tracking.TRACKING_STATUS_RETURN],
  [Tracking.TRACKING_STATUS_FAILED],
  [Tracking.TRACKING_STATUS_COMPLETED, 'Consegnato'],
];

/** Of a parcel that has no steps yet. */
function describeStatus(status = ''): TrackingStep {
  return {
    originalStatus: status,
    status,
    shortStatus: status,
    statusCode: status.toLowerCase(),
    ...writeDate(),
  };
}

function writeDate(text = '') {
  const date = readDate(text.trim());
  if (!isValid(date)) return { date_formated: '', day_formated: '', time_formated: '' };
  const day = date.toLocaleDateString('it', { day: 'numeric', month: 'long', year: 'numeric' });
  const time = lightFormat(date, 'H.mm');
  return { date_formated: `${day} ${time}`, day_formated: day, time_formated: time };
}

/** Some carriers write "05.03.2021 09.07". */
function readDate(text: string) {
  const italian = text.match(/^(\d{1,2})\.(\d{1,2})\.(\d{4}) (\d{1,2})\.(\d{2})/);
  if (!italian) return parseISO(text);
  const [day, month, year, hours, minutes] = italian.slice(1).map(part => part.padStart(2, '0'));
  return parseISO(`${year}-${month}-${day}T${hours}:${minutes}`);
}

function capitalize(text: string) {
  return text.charAt(0).toUpperCase() + text.slice(1);
}
