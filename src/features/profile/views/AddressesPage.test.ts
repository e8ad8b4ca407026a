/*
 * Drives the address book in a real browser while its requests are held. Each test presses buttons
 * by their label, takes the request that follows and answers it with a status, where 0 stands for
 * an answer that was lost. The order of the awaited requests is therefore part of what is tested:
 * a reading that is left out or comes too early makes a test fail.
 */
import { expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { context, pubsub } from '#framework';
import { holdRequests } from '../../../framework/requestsFixture';
import type { Cart } from '../../cart/models/Cart';
import { AddressesPage, type AddressesPageOptions } from './AddressesPage';
import { createPageFixture, createReceiver, field, home, press } from './pageFixture';

const requests = holdRequests();
const receive = createReceiver(requests);

/**
 * Rome starts as the favourite and Verdi does not, so just one card offers "Imposta come
 * preferito".
 */
const rome = { ...home, addressId: '1', shippingAddress: true, defaultAddress: true };
const verdi = { ...rome, addressId: '2', streetName: 'Via Verdi', defaultAddress: false };

/**
 * The records are in the collection before the page is built, so cards can be drawn without
 * waiting for a reading.
 */
function open(options: Partial<AddressesPageOptions> = {}, records: object[] = [rome, verdi]) {
  const { user, state, show } = createPageFixture(requests);
  const collection = user.shippingAddresses;
  collection.set(records);
  const book = new AddressesPage({ state, animated: false, collection, ...options });
  book.el.style.height = '800px'; // a list draws the rows that it has room for
  show(book);
  return book;
}

test.each([
  ['', 200],
  [' without an answer', 0],
])(
  'the favourite that the server chooses after a deletion%s takes its place in the cart',
  async (_case, status) => {
    // With this template the page looks after addresses instead of choosing one.
    open({ templateType: AddressesPage.TEMPLATE_STANDARD });
    const replaceAddress = vi.fn<Cart['replaceAddress']>();
    context.cart = { replaceAddress } as Partial<Cart> as Cart;
    const remove = async () => {
      await press('Elimina');
      await press('Confermo');
      return receive('/removeAddress');
    };
    // The first attempt is refused: one error is reported and Via Roma has to stay on screen.
    const onError = vi.fn();
    pubsub.once('error', onError);
    (await remove()).answer({}, 500);
    (await receive('/addresses/shipping')).answer({ addresses: [rome, verdi] });
    await vi.waitFor(() => expect(onError).toHaveBeenCalledOnce());
    await expect.element(page.getByText('Via Roma')).toBeVisible();

    (await remove()).answer({}, status);
    const next = { ...verdi, defaultAddress: true };
    // Without an answer one more reading comes first, and its list no longer holds address 1. The
    // next reading brings Verdi as favourite, and the cart is told to swap "1" for it.
    if (status === 0) (await receive('/addresses/shipping')).answer({ addresses: [next] });
    (await receive('/addresses/shipping')).answer({ addresses: [next] });
    await vi.waitFor(() => expect(replaceAddress).toHaveBeenCalledOnce());
    expect(replaceAddress).toHaveBeenCalledWith('1', expect.objectContaining({ id: '2' }));
    // The context is shared by the tests, so the cart is taken out again.
    delete context.cart;
  },
);

test('the star stays where it is when the server refuses', async () => {
  open();
  await press('Imposta come preferito');
  const request = await receive('/addresses/shipping');
  // The one card with this label is Verdi, hence addressId "2". After the refusal its button must
  // still read the same, and exactly one card may carry the favourite's class.
  expect(JSON.parse(request.data!)).toMatchObject({ addressId: '2', defaultAddress: true });
  request.answer({}, 500);
  await expect.element(page.getByRole('button', { name: 'Imposta come preferito' })).toBeVisible();
  expect(document.querySelectorAll('.address-default')).toHaveLength(1);
});

test('in place of an address that nobody knows another one can be begun at once', async () => {
  open();
  await press('Modifica');
  await field('Presso').fill('Neri');
  await press('Salva');
  (await receive('/egon/normalize')).answer({ status: 'KO' });
  // Spied on only now, so loading screens shown while saving and checking do not count.
  const show = vi.spyOn(context.loadingScreen, 'show');
  await press('Crea un nuovo indirizzo');
  await expect.element(field('Nome')).toHaveValue('');
  expect(show).not.toHaveBeenCalled(); // there is no server to wait for
});

test.each<[string, status: number, saved: string[]]>([
  ['just made', 200, ['3']],
  ['made though its answer was lost', 0, ['3']],
  ['sent twice by the browser', 200, ['3', '4']],
])('in the checkout an address is chosen, also one that was %s', async (_case, status, saved) => {
  // An empty list shows the button for a first address. The default template is the one for
  // choosing, so a saved address is to be selected.
  const book = open({}, []);
  const onSelect = vi.fn();
  book.on('selectItem', onSelect);
  await press('Inserisci un indirizzo');
  await field('Presso').fill('Neri');
  for (const input of document.querySelectorAll<HTMLInputElement>('form input:not([value])')) {
    // Only empty inputs are filled, so "Neri" stays.
    input.value ||= home[input.dataset.field as 'town'];
  }
  await press('Salva');
  (await receive('/egon/normalize')).answer({ status: 'OK' });
  const addresses = saved.map(addressId => ({ ...rome, note: 'Neri', addressId }));
  // For the saved ids 3 and 4 the answer names 4, the last one. The reading then shows both, 4 is
  // removed as the duplicate, and 3 is the address that must be chosen in the end.
  (await receive('/addresses/shipping')).answer(addresses.at(-1), status);
  (await receive('/addresses/shipping')).answer({ addresses });
  for (const { addressId } of addresses.slice(1)) {
    const { data, answer } = await receive('/removeAddress');
    expect(JSON.parse(data!)).toMatchObject({ addressId });
    answer({});
  }
  const list = await receive('/addresses/shipping');
  // The choice has to wait for this last reading: before its answer nothing may be selected.
  expect(onSelect).not.toHaveBeenCalled();
  list.answer({ addresses: addresses.slice(0, 1) });
  await vi.waitFor(() => expect(onSelect).toHaveBeenCalledOnce());
  expect(onSelect.mock.lastCall![0].id).toBe('3');
});
