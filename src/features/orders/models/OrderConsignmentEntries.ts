import { AppModel } from '#framework';
import { MergingCollection } from '../../cart/models/MergingCollection';
import type { ProductRecord } from '../../catalogue/models/BannerProducts';
import type { OrderMoney } from './Order';

export interface ConsignmentRecord {
  /** Missing until the parcel is on its way. */
  trackingCode?: string;
  code: string;
  /** By which the server knows it when it is cancelled or returned. */
  sequence: number;
  /** Whether it is listed where the shopper cancels and returns. */
  toShow: boolean;
  /** "CANCELLED", "REQUESTFORCANCELLATION", or how far it is. */
  status?: string;
  selfCancellable?: boolean;
  selfReturnable?: boolean;
  /** Whether the shopper may return it without telling why. */
  selfWithdrawalable?: boolean;
  /** Why it can't be returned. */
  selfReturnStatus?: string;
  /** The path of the label for the way back. */
  selfReturnLabelUrl?: string;
  /** Only the first one counts. */
  entries?: ConsignedLine[];
}

interface ConsignedLine {
  quantity?: number;
  orderEntry?: {
    product?: ProductRecord;
    basePrice?: OrderMoney;
    adjustedUnitPrice?: OrderMoney;
    adjustedTotalPrice?: OrderMoney;
    adjustedExtraCost?: OrderMoney;
    adjustedSconto?: OrderMoney;
  };
}

/** A parcel of an order, or what will be one. */
export class OrderConsignmentEntry extends AppModel<ConsignmentRecord> {
  preinitialize() {
    this.idAttribute = 'trackingCode';
  }
}

export class OrderConsignmentEntries extends MergingCollection<OrderConsignmentEntry> {
  preinitialize() {
    this.model = OrderConsignmentEntry;
  }

  /** Until a parcel has a tracking code, it is known by its own code. */
  get(reference: Parameters<MergingCollection<OrderConsignmentEntry>['get']>[0]) {
    const { code } = Object(reference) as Partial<ConsignmentRecord>;
    const isWaiting = ({ attributes }: OrderConsignmentEntry) =>
      attributes.code === code && !attributes.trackingCode;
    return super.get(reference) ?? this.find(isWaiting)!;
  }
}
