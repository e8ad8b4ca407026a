import { __, AppModel, type Backbone, encodeSegment, type FieldError } from '#framework';

export type VehicleType = 'car' | 'motorcycle' | 'bicycle' | 'other';

interface ClickAndDriveAttributes {
  /** Of the order. */
  code: string;
  /** The code of the store, as its sign tells it. */
  qrcode?: string;
  type?: VehicleType;
  brand?: string;
  model?: string;
  licensePlate?: string;
  otherInfo?: string;
  /** Of the phone, for push messages. */
  deviceId?: string;
  deviceType?: 'ios' | 'android';
}

interface ClickAndDriveOptions extends Backbone.ModelSaveOptions {
  /** Asks only for the code of the store. */
  onlyQRCode?: boolean;
}

/**
 * Tells a store that somebody waits outside for an order. Saved with `customAction: 'verify'` it asks
 * whether the order can be had there, with "request" it calls the staff.
 */
export class ClickAndDrive extends AppModel<ClickAndDriveAttributes> {
  static readonly VEHICLE_TYPE_CAR = 'car';
  static readonly VEHICLE_TYPE_MOTORCYCLE = 'motorcycle';
  static readonly VEHICLE_TYPE_BICYCLE = 'bicycle';
  static readonly VEHICLE_TYPE_OTHER = 'other';

  preinitialize() {
    this.idAttribute = '_code'; // The server takes each attempt as a new one.
  }

  url() {
    return `${this.composeBaseURL()}/clickanddrive/orders/${encodeSegment(this.get('code'))}`;
  }

  params() {
    return { fields: 'FULL' };
  }

  sync(method: string, model: this, options: ClickAndDriveOptions) {
    const action = options.customAction === 'request' ? 'request' : 'verify';
    return super.sync(method, model, { ...options, url: `${this.url()}/${action}` });
  }

  /** Whether the staff look for a make and a plate. */
  hasPlate() {
    const { type } = this.attributes;
    return type !== ClickAndDrive.VEHICLE_TYPE_BICYCLE && type !== ClickAndDrive.VEHICLE_TYPE_OTHER;
  }

  /** What was typed for another vehicle stays here, in case the shopper goes back to that one. */
  toJSON() {
    const record = super.toJSON();
    const { brand, model, licensePlate, ...rest } = record;
    return this.hasPlate() ? record : rest;
  }

  validate({ qrcode }: ClickAndDriveAttributes, { onlyQRCode }: ClickAndDriveOptions = {}) {
    if (!onlyQRCode || qrcode) return undefined;
    const error: FieldError = {
      field: 'qrcode',
      message: __('Inserisci il codice del negozio.'),
    };
    return [error];
  }
}
