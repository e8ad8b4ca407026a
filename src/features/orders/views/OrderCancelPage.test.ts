/*
 * Drives the cancel page in a browser as a shopper would, and checks the notices, the view on top
 * and the bodies of the requests. Requests are held until a test answers them, so a test can look
 * at the page while one is still pending. The helper open builds a page from parcels; the test
 * about unreadable reasons builds its own, since it needs the model and a special record.
 */
import { expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { holdRequests } from '../../../framework/requestsFixture';
import { User } from '../../account/models/User';
import { readOrder } from '../controllers/openOrderPage';
import { OrderCancelPage } from './OrderCancelPage';
import { answer, describeParcel, notices, openRequest, readBody } from './requestFixture';

const requests = holdRequests();

const open = (parcels: Parameters<typeof answer>[0]) =>
  openRequest(
    requests,
    answer(parcels),
    (place, orderPageInstance) => new OrderCancelPage({ ...place, orderPageInstance }),
  );

const proceed = page.getByRole('button', { name: 'Procedi' });
/**
 * Index 0 is the whole order's list, as that choice stands first on the page; parcels count from
 * 1. So reason(2) belongs to the second parcel, which the text search for its tick box finds with
 * nth(1).
 */
const reason = (index: number) => page.getByLabelText('Motivo della richiesta').nth(index);

test('some parcels are cancelled once each has its reason, and nothing is sent twice', async () => {
  const { view, menu, viewstack } = open([describeParcel(1), describeParcel(2)]);
  await page.getByText('Annulla prodotto').nth(1).click();
  // Calls the handler directly: a ticked parcel without a reason must be refused even if the
  // button is still there.
  view.onClickProceed(); // quicker than the button goes
  expect(notices).toEqual(['Seleziona una motivazione prima di procedere.']);
  await expect.element(proceed).not.toBeInTheDocument();
  await reason(2).selectOptions('Ho sbagliato');
  await proceed.click();
  // The first request has no answer yet, so this second click must not add another.
  await proceed.click();
  expect(requests).toHaveLength(1);
  expect(readBody(requests.at(-1))).toEqual({
    orderCode: '7',
    consignments: [{ number: 2, cancelReason: '201' }],
  });

  // An ERROR message leaves the page open with its choices, so the same request can go out again;
  // the INFO answer further down leads back to the menu.
  requests[0]!.answer({ messages: [{ type: 'ERROR', message: 'Troppo tardi' }] });
  await vi.waitFor(() => expect(notices).toContain('Troppo tardi'));
  expect(viewstack.getView()).toBe(view);
  await proceed.click();
  requests[1]!.answer({ messages: [{ type: 'INFO', message: 'Fatto' }] });
  await vi.waitFor(() => expect(viewstack.getView()).toBe(menu));
});

test('the whole order and its parcels exclude each other', async () => {
  const { view } = open([describeParcel(1)]);
  const wholeOrder = page.getByRole('radio');
  const parcel = page.getByRole('checkbox');
  await parcel.click();
  await reason(1).selectOptions('Ho sbagliato');
  // Ticking the whole order must untick the parcel and also empty its reason, which is why the
  // list is checked for '' as well.
  await wholeOrder.click();
  await expect.element(parcel).not.toBeChecked();
  await expect.element(reason(1)).toBeDisabled();
  await expect.element(reason(1)).toHaveValue('');
  await expect.element(proceed).not.toBeInTheDocument();
  await reason(0).selectOptions('Ho sbagliato');
  await proceed.click();
  expect(readBody(requests.at(-1))).toEqual({ orderCode: '7', orderCancelReason: '201' });

  await new Promise(resolve => setTimeout(resolve, 500)); // the guard against double taps
  await parcel.click();
  await expect.element(wholeOrder).not.toBeChecked();
  await expect.element(proceed).not.toBeInTheDocument();
  // The whole order had '201' chosen. Unticking it must be enough for getReason to give '', since
  // onCheckLine does not call resetReason.
  expect(view.getChoices().map(choice => choice.getReason())).toEqual(['', '']);
});

test('an order without parcels can still be cancelled', async () => {
  open([]);
  await page.getByRole('radio').click();
  await reason(0).selectOptions('Ho sbagliato');
  await proceed.click();
  expect(readBody(requests.at(-1))).toEqual({ orderCode: '7', orderCancelReason: '201' });
});

test('who could not read the reasons tries again, and needs none where there are none', async () => {
  const record = answer([describeParcel(1)], { selfCancelReasons: [] });
  const { model } = openRequest(
    requests,
    record,
    (place, orderPageInstance) => new OrderCancelPage({ ...place, orderPageInstance }),
  );
  model.trackings.user = new User({ uid: 'eva@example.com' });
  // Waits for a request and takes the oldest off the list, so the answers below go out in the
  // order in which the requests were made.
  const take = () => vi.waitUntil(() => requests.shift());
  readOrder(model, { selfCancel: true });
  // The first reading fails, which brings up the retry button; the second succeeds but carries an
  // empty list of reasons.
  (await take()).answer({}, 500);
  await page.getByText('Annulla prodotto').click();
  await page.getByRole('button', { name: 'Riprova' }).click();
  (await take()).answer(record);
  (await take()).answer({}); // where the parcels are
  await expect.element(reason(0)).not.toBeInTheDocument();
  await expect.element(proceed).toBeVisible();
  await page.getByText('Annulla intero ordine').click();
  await proceed.click();
  // Nobody could pick a reason, yet the body carries '200'. The parcel ticked earlier is gone from
  // it, as the whole order excludes it.
  expect(readBody(requests.at(-1))).toEqual({ orderCode: '7', orderCancelReason: '200' });
});

test('a parcel that can no longer be cancelled says why', async () => {
  open([
    describeParcel(1, { selfCancellable: false, status: 'CANCELLED' }),
    describeParcel(2, { selfCancellable: false, status: 'REQUESTFORCANCELLATION' }),
    describeParcel(3, { selfCancellable: false }),
    describeParcel(4, { toShow: false }),
  ]);
  await page.getByRole('button', { name: 'Prodotto non annullabile' }).click();
  expect(notices).toEqual([expect.stringContaining('in fase di preparazione')]);
  // Four parcels give three obstacles, because the one with toShow false is not drawn.
  const obstacles = [...document.querySelectorAll('.obstacle')].map(el => el.textContent?.trim());
  expect(obstacles).toEqual([
    'Annullato',
    'Richiesta annullamento presa in carico',
    'Prodotto non annullabile',
  ]);
  expect(document.querySelector('.total dd')?.textContent).toContain('€ 20,00');
});
