import { AppModel, Collection } from '#framework';
import { slugify } from '#shell';
import type { Order } from './Order';

interface InvoiceAttributes {
  /** Its place among the documents of the order, counted from 0. */
  id: number;
  number: string;
}

/** An invoice, or a digital receipt. */
export class Invoice extends AppModel<InvoiceAttributes> {
  /** Its address holds the shopper's token: it must not leave the app. */
  openOpenPDFUrl() {
    return this.order.openOpenPDFUrl(this.get('id'));
  }

  getFileName() {
    return `${slugify(`${this.order.get('code')} ${this.get('number')}`)}.pdf`;
  }

  private get order() {
    return (this.collection as unknown as Invoices).parent;
  }
}

/** The documents of an order. */
export class Invoices extends Collection<Invoice> {
  declare parent: Order;

  preinitialize(_records?: object[], { parent }: { parent?: Order } = {}) {
    this.model = Invoice;
    this.parent = parent!;
  }
}
