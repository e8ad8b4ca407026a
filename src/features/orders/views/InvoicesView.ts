/*
 * Lists an order's invoices under one heading and opens the document of the row that is clicked.
 * It redraws when the order's invoices collection changes, not when the order itself does. With no
 * rows the heading goes too.
 */
import { html, nothing } from 'lit-html';
import { __, AppView, type BaseViewOptions } from '#framework';
import { openDocument } from '../controllers/openDocument';
import type { Invoice } from '../models/Invoices';
import type { Order } from '../models/Order';
import { invoiceRow } from './invoiceRow';
import './InvoicesView.css';

/** The invoices or digital receipts of an order: nothing as long as there are none. */
export class InvoicesView extends AppView<Order> {
  declare model: Order;

  constructor(options: BaseViewOptions<Order> & { model: Order }) {
    super(options);
    this.listenTo(this.model.invoices, 'reset add remove change', this.render);
    this.debounce('onClick');
  }

  addClass() {
    return 'order-invoices';
  }

  onRender() {
    const { model } = this;
    const title = model.hasInvoice()
      ? __('Scarica le tue fatture')
      : __('Scarica le tue ricevute di acquisto');
    const rows = model.invoices.map(invoice =>
      invoiceRow(model, invoice.get('number'), () => this.onClick(invoice)),
    );
    this.renderTemplate(rows.length > 0 ? html`<h2>${title}</h2> ${rows}` : nothing);
  }

  onClick(invoice: Invoice) {
    // Hands over a function, not its result, so openDocument decides when openOpenPDFUrl runs. The
    // file name, in contrast, is worked out right here.
    openDocument(() => invoice.openOpenPDFUrl(), invoice.getFileName());
  }
}
