/*
 * Puts the routes for orders together: lists and single orders, invoices, tracking, return labels
 * and a way to make an order older. Most handlers find the order through the shopper in the
 * context and its code, then leave the answer to a function that writes a record or a paper.
 * Cancelling, returns and pages are routers of their own, mounted here.
 */
import { Hono } from 'hono';
import { commerce } from '../addresses.ts';
import { fail } from '../errors.ts';
import { readName } from '../sendDrawing.ts';
import { takeMoney } from './money.ts';
import { getAge, getDateAt } from './order.ts';
import { createFullRecord, createOrderRecord } from './orderRecord.ts';
import { findOrder, listAllOrders, listOrders } from './orders.ts';
import { pages } from './pages.ts';
import { writePaper, writeReturnLabel } from './papers.ts';
import { hasReached } from './parcels.ts';
import { returns } from './returns.ts';
import { selfCancel } from './selfCancel.ts';
import { createTrackingRecord } from './tracking.ts';

const user = `${commerce}/users/:user`;
const pdf = { 'Content-Type': 'application/pdf' };

/**
 * Time passes as everywhere. An order can also become older at once, in hours, and go on its way:
 *
 *     curl localhost:5173/demo/orders -d '{ "shopper": "giulia@example.com", "code": "1990000", "hours": 24 }'
 */
export const orders = new Hono()
  .post('/demo/orders', async context => {
    const wish: { shopper: string; code: string; hours: number } = await context.req.json();
    const order = findOrder(wish.shopper, wish.code);
    if (!order) return context.notFound();
    // Moving the creation date back is what makes time pass: 24 hours earlier means 24 hours
    // older. It has to come before the check below, which reads the new age.
    order.created = getDateAt(order, -wish.hours);
    // One parcel on its way is enough to take the money for the order.
    if (order.parcels.some(parcel => hasReached(parcel, 'travelling', getAge(order)))) {
      takeMoney(order.money);
    }
    return context.json(createOrderRecord(order));
  })
  .get(`${user}/orders`, context =>
    context.json({ orders: listOrders(context.var.shopper).map(createOrderRecord) }),
  )
  .get(`${user}/orders/:code`, context => {
    const order = findOrder(context.var.shopper, context.req.param('code'));
    if (!order) return fail(context, 404, 'UnknownIdentifierError', "L'ordine non esiste");
    // Query values are texts, so only the exact word "true" switches a wish on; "1" or a missing
    // value leaves it off.
    const { selfCancel, selfReturnable } = context.req.query();
    const wish = { isCancelling: selfCancel === 'true', isReturning: selfReturnable === 'true' };
    return context.json(createFullRecord(order, wish));
  })
  .get(`${user}/orders/:code/invoice/:index`, context => {
    const order = findOrder(context.var.shopper, context.req.param('code'));
    // A missing order and a missing paper both end as not found.
    const paper = order && writePaper(order, Number(context.req.param('index')));
    return paper ? context.body(paper, 200, pdf) : context.notFound();
  })
  .get(`${user}/tracking/:code`, context => {
    const order = findOrder(context.var.shopper, context.req.param('code'));
    if (!order) return fail(context, 404, 'UnknownIdentifierError', "L'ordine non esiste");
    return context.json(createTrackingRecord(order));
  })
  .route(`${user}/orders`, selfCancel)
  .route(`${commerce}/returns`, returns)
  .get('/online/_ui/returns/:name', context => {
    // The path names no shopper, so the label is searched by its return code among the parcels of
    // all listed orders, and the first match wins. The ending is removed because the stored codes
    // have none.
    const code = readName(context).replace('.pdf', '');
    for (const order of listAllOrders()) {
      const parcel = order.parcels.find(other => other.return?.code === code);
      if (parcel) return context.body(writeReturnLabel(order, parcel), 200, pdf);
    }
    return context.notFound();
  })
  .route('/', pages);
