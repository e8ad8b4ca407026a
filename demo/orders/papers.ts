/*
 * Works out which receipts or invoices an order has, and writes them and the return labels as PDF.
 * Papers are not stored: listPapers derives them from the parcels that have left, and writePaper
 * derives them again and picks one by its place. Amounts stay in cents until writeAmount.
 */
import { format } from 'date-fns';
import { addUp, getPrice } from '../cart/cents.ts';
import { addSums, getAmountDue } from '../cart/sums.ts';
import { toMoney } from '../catalogue/assortment/money.ts';
import { type Line, writePdf } from '../catalogue/pdf.ts';
import { getAge, isPaidAtTheDesk, type Order } from './order.ts';
import { hasReached, type Parcel } from './parcels.ts';

/** An invoice, or the receipt of a shopper who needs none. */
interface Paper {
  number: string;
  parcels: Parcel[];
}

/** One for each day on which parcels have left. Who pays at the desk of a store gets it there. */
export function listPapers(order: Order): Paper[] {
  if (isPaidAtTheDesk(order)) return [];
  const gone = order.parcels.filter(
    parcel => parcel.cancelledAt === undefined && hasReached(parcel, 'travelling', getAge(order)),
  );
  // The delay is in hours, so 0 and 20 fall on day 0, and 30 on day 1.
  const getDay = ({ delay }: Parcel) => Math.floor(delay / 24);
  // Without the comparison, sort would go by text and put day 10 before day 2. The order matters
  // because the place of a day gives the paper its number.
  const days = [...new Set(gone.map(getDay))].sort((one, other) => one - other);
  return days.map((day, index) => ({
    number: `${order.created.getFullYear()}/${order.code}-${index + 1}`,
    parcels: gone.filter(parcel => getDay(parcel) === day),
  }));
}

/**
 * The index starts at 0 while the number on the paper ends in index + 1. Past the last paper the
 * result is undefined.
 */
export function writePaper(order: Order, index: number) {
  const paper = listPapers(order)[index];
  if (!paper) return undefined;
  const sums = addSums(paper.parcels);
  const others: [string, number][] = [
    ['Spese di spedizione', sums.delivery],
    ['Sconti', -sums.promotions - sums.coupons],
    ['Punti Zelvaro Club', -sums.loyalty],
  ];
  // Rows of zero are left out, also the -0 that the minus signs above can give.
  const rows = [...listGoods(paper), ...others.filter(([, cents]) => cents)];
  // The total includes the tax: of 12200 cents, 12200 / 1.22 = 10000 are net and 2200 are IVA.
  const total = getAmountDue(sums);
  return writePdf([
    ...letterhead,
    {
      text: `${order.hasInvoice ? 'Fattura' : 'Scontrino digitale'} n. ${paper.number}`,
      size: 20,
      isBold: true,
    },
    { text: `Ordine ${order.code} del ${format(order.created, 'dd/MM/yyyy')}` },
    { text: '' },
    ...listRecipient(order).map(text => ({ text })),
    ...rows.map(([text, cents]) => ({ text, amount: writeAmount(cents) })),
    { text: '' },
    { text: 'Totale', amount: writeAmount(total), size: 14, isBold: true },
    { text: 'di cui IVA 22%', amount: writeAmount(total - Math.round(total / 1.22)) },
  ]);
}

/** A receipt is for nobody in particular, but for the fiscal code that some appliances need. */
function listRecipient({ hasInvoice, taxCode: buyer, addresses: { billing } }: Order) {
  // The order's own tax code is called buyer here, to keep it apart from the one in the billing
  // address, which only an invoice uses. The empty text at the end sets the goods apart.
  if (!hasInvoice) return buyer ? [`C.F. ${buyer}`, ''] : [];
  const { companyName, firstName = '', lastName = '', taxCode, vatCode, ...place } = billing;
  return [
    companyName || `${firstName} ${lastName}`,
    ...(taxCode ? [`C.F. ${taxCode}`] : []),
    ...(vatCode ? [`P.IVA ${vatCode}`] : []),
    `${place.streetName ?? ''} ${place.streetNumber ?? ''}`,
    `${place.postalCode ?? ''} ${place.town ?? ''}`,
    '',
  ];
}

/** The products and services, each with its pieces in one row. */
function listGoods({ parcels }: Paper): [string, number][] {
  const purchases = parcels.flatMap(({ product, services }) => [
    { name: product.title, price: getPrice(product) },
    ...services,
  ]);
  // Pieces are grouped by name alone: two at 4149 cents become one row, '2 x' and the name, with
  // 8298.
  const names = [...new Set(purchases.map(({ name }) => name))];
  return names.map(name => {
    const pieces = purchases.filter(other => other.name === name);
    const text = pieces.length > 1 ? `${pieces.length} x ${name}` : name;
    return [text, addUp(pieces, ({ price }) => price)];
  });
}

/** What a shopper sticks on a parcel that goes back. */
export function writeReturnLabel(order: Order, parcel: Parcel) {
  // The parcel must have a return, whose code is read without a check. Its first eight characters
  // are printed large.
  return writePdf([
    ...letterhead,
    { text: 'Etichetta di reso', size: 20, isBold: true },
    { text: `Ordine ${order.code}, collo ${parcel.sequence}` },
    { text: parcel.product.title },
    { text: '' },
    { text: 'Destinatario', isBold: true },
    { text: 'Zelvaro S.p.A., Centro resi', size: 16 },
    { text: 'Via della Tecnica 14, 20100 Milano', size: 16 },
    { text: '' },
    { text: parcel.return!.code.slice(0, 8).toUpperCase(), size: 40, isBold: true },
  ]);
}

/**
 * Stands below the functions that use it, which works because they run only once the module has
 * loaded.
 */
const letterhead: Line[] = [
  { text: 'Zelvaro S.p.A.', size: 14, isBold: true },
  { text: 'Via della Tecnica 12, 20100 Milano' },
  { text: '' },
];

function writeAmount(cents: number) {
  return toMoney(cents / 100).formattedValue;
}
