import { Hono } from 'hono';
import { html } from 'hono/html';
import { type Fields, forms } from './forms.ts';
import { attempts, bankCode, showPage } from './page.ts';
import { findPayment, type Payment } from './payments.ts';

const path = '/services/payments';

/**
 * Where a payment has its page: the provider's own host. On this computer that is its other name,
 * so that the browser keeps the page apart from the app.
 */
export function getPageAddress({ id }: Payment, shopAddress: string) {
  const names: Record<string, string> = { localhost: '127.0.0.1', '127.0.0.1': 'localhost' };
  const address = new URL(`${path}/${id}`, shopAddress);
  address.hostname = names[address.hostname] ?? address.hostname;
  return address.href;
}

/** The pages of the payment provider, and the one of the shop to which they lead back. */
export const paymentPages = new Hono()
  .get('/ingenico/hosted', context =>
    context.html(html`
      <!doctype html>
      <html lang="it">
        <meta name="viewport" content="width=device-width">
        <title>Zelvaro</title>
        <p style="margin: 40vh 24px; text-align: center; font: 16px system-ui">Torniamo all'app ...</p>
      </html>`),
  )
  .get(`${path}/:id`, context => {
    const payment = findPayment(context.req.param('id'));
    if (!payment) return context.notFound();
    const page = showPage(payment);
    // It asks again after some seconds. By then the bank should have answered.
    if (payment.state === 'waiting') payment.state = 'expired';
    return context.html(page);
  })
  .post(`${path}/:id`, async context => {
    const payment = findPayment(context.req.param('id'));
    if (!payment) return context.notFound();
    const fields = (await context.req.parseBody()) as Fields;
    const problem = goOn(payment, fields);
    if (problem) return context.html(showPage(payment, fields, problem));
    const isOver = payment.state === 'approved' || payment.state === 'cancelled';
    if (!isOver && fields.action !== 'return') return context.redirect(context.req.path, 303);
    const address = new URL(payment.returnUrl);
    address.searchParams.set('hostedCheckoutId', payment.id);
    address.searchParams.set('RETURNMAC', payment.mac);
    return context.redirect(address.href, 303);
  });

/** Answers what is wrong with the fields, if anything is. */
function goOn(payment: Payment, fields: Fields) {
  const { state, order } = payment;
  if (state === 'refused' && fields.action === 'retry') {
    payment.state = 'form';
    payment.card = undefined; // another one may do better
  }
  if (state !== 'form' && state !== 'code') return undefined;
  if (fields.action === 'cancel') payment.state = 'cancelled';
  else if (state === 'code') return checkCode(payment, fields.code);
  else {
    const answer = forms[order.paymentModeCode]!.submit(payment, fields);
    if (typeof answer === 'string') return answer;
    Object.assign(payment, answer);
  }
  return undefined;
}

function checkCode(payment: Payment, code?: string) {
  if (code === bankCode) {
    payment.state = 'approved';
    return undefined;
  }
  payment.wrongCodes += 1;
  if (payment.wrongCodes < attempts) return 'Il codice non è giusto: riprova';
  payment.state = 'refused';
  return undefined;
}
