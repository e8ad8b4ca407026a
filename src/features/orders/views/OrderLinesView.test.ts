/*
 * Reads an order of two products again with one product while the second is in sight, and expects
 * the view to fall back to the one that is left.
 */
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { loadConfiguration } from '#shell';
import { Order } from '../models/Order';
import { OrderLinesView } from './OrderLinesView';

test('an order that has fewer products when it is read again shows the last of them', async () => {
  loadConfiguration();
  // The index serves as the entry number: Radio is 0 and TV is 1.
  const [radio, tv] = ['Radio', 'TV'].map((title, entryNumber) => ({
    entryNumber,
    quantity: 1,
    product: { code: title, title },
  }));
  const order = new Order({ code: '17', entries: [radio, tv] } as object, { parse: true });
  const view = new OrderLinesView({ model: order });
  document.body.replaceChildren(view.render().el);
  await page.getByRole('button', { name: 'Prodotto successivo' }).click();
  await expect.element(page.getByText('2/2')).toBeVisible();

  // The first of the two readings names no entries at all, the second just the radio.
  order.set(order.parse({ code: '17' } as never));
  order.set({ ...order.parse({ code: '17', entries: [radio] } as never), status: 'CANCELLED' });
  await expect.element(page.getByText('2/2')).not.toBeInTheDocument();
  await expect.element(page.getByRole('heading', { name: 'Radio' })).toBeVisible();
});
