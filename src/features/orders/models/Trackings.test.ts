/*
 * Checks how parcel records become what the shopper reads, and how parcels find their order line.
 * Most cases go through a parcel with a single step and look at the status_data made from it; the
 * last one follows several shipments through an order.
 */
import { expect, test } from 'vitest';
import { env } from '#framework';
import type { User } from '../../account/models/User';
import { Order } from './Order';
import { OrderEntry } from './OrderEntries';
import { Tracking, Trackings } from './Trackings';

const readStep = (msg: string, date?: string) =>
  new Tracking({ id: 1, steps: [{ msg, date }] } as object, { parse: true }).get('status_data');

// Each row gives the message, its text without markup, and the long and short status. A line break
// becomes a blank, and a message with no wording of its own is shown as it came.
test.each([
  ['Consegna eseguita<BR/>h 9.07', 'Consegna eseguita h 9.07', 'Consegnato', 'Consegnato'],
  [
    'In lavorazione dal magazzino centrale',
    'In lavorazione dal magazzino centrale',
    'Prelevato dal magazzino',
    'Spedito',
  ],
  [
    'CONSEGNA NON ESEGUITA',
    'CONSEGNA NON ESEGUITA',
    'Consegna non eseguita',
    'Consegna non eseguita',
  ],
  ['<b>Fermo</b> in dogana', 'Fermo in dogana', 'Fermo in dogana', 'Fermo in dogana'],
])('"%s" means something to the shopper', (msg, originalStatus, status, shortStatus) => {
  expect(readStep(msg)).toMatchObject({ originalStatus, status, shortStatus });
});

// Both ways of writing a date are read, and leading zeros go: 05 becomes 5. A day that doesn't
// exist, like 31 February, gives empty texts just as a missing date does.
test.each([
  ['05.03.2021 09.07', '5 marzo 2021', '9.07'],
  ['2021-03-05T09:07:00', '5 marzo 2021', '9.07'],
  ['31.02.2021 10.00', '', ''],
  [undefined, '', ''],
])('the date %s is written as "%s" and "%s"', (date, day_formated, time_formated) => {
  expect(readStep('Reso', date)).toMatchObject({ day_formated, time_formated });
});

test('a parcel without steps tells its own state', () => {
  const tracking = new Tracking({ id: 1, status: 'In attesa' }, { parse: true });
  expect(tracking.get('status_data')).toMatchObject({
    originalStatus: 'In attesa',
    statusCode: 'in attesa',
    day_formated: '',
  });
});

test('the parcels of all shipments form one list, in which each line finds its own', () => {
  env.AR_STATIC_MODELS = {};
  const order = new Order({ code: '1' });
  // A user alone is not enough: the list refuses to be made without its order.
  expect(() => new Trackings([], { user: {} as User })).toThrow('Trackings require order model');
  const shipments = {
    trackingOrderList: [
      { data: [{ id: 1, codice_art: 700 }, { id: 2 }] },
      null,
      { data: [{ id: 3, descr_art: '700' }] },
    ],
  };
  // The empty shipment between the two others is skipped, and the order of the parcels is kept.
  order.trackings.reset(order.trackings.parse(shipments));
  expect(order.trackings.pluck('id')).toEqual([1, 2, 3]);
  order.entries.add({ entryNumber: 0, product: { code: '700' } }, { parse: true });
  // Parcel 1 matches by the number 700 in one field, parcel 3 by the text '700' in the other;
  // parcel 2 names no article.
  expect(
    order.entries
      .first()!
      .getConsignmentEntries()
      .map(({ id }) => id),
  ).toEqual([1, 3]);
  expect(new OrderEntry().getConsignmentEntries()).toEqual([]);
});
