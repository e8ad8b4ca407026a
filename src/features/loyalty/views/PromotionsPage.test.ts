/*
 * Follows the promotions from the request for the card to a coupon in the cart. The page is opened
 * through its controller, which asks for the card first and for the promotions only once it has a
 * card number, so the answers have to be given in that order. The cart, the dialogs and the
 * navigation are replaced by mocks that are shared between the tests and cleared before each. Two
 * tests do without the page: one reads the collection directly, the other checks the size of the
 * code.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { type Context, context, pubsub } from '#framework';
import { holdRequests } from '../../../framework/requestsFixture';
import { openPromotionsPage } from '../controllers/promotions';
import { answer, createLoyaltyFixture, press } from './loyaltyFixture';
import { getFontSize } from './PromotionModalView';

const requests = holdRequests();
const confirm = vi.fn();
const navigate = vi.fn();
const addCoupon = vi.fn();
let fixture: ReturnType<typeof createLoyaltyFixture>;

beforeEach(() => {
  vi.clearAllMocks();
  fixture = createLoyaltyFixture(requests);
  Object.assign(context, {
    cart: { addCoupon },
    dialogs: { confirm },
    page: { navigate },
  } as object as Context);
});

afterEach(() => {
  pubsub.off();
  vi.useRealTimers();
});

const card = { cardNumber: '2980004750218', cardAssociated: true };
/**
 * One amount is a number and the other is text, since both forms must come out as money.
 */
const money = { sconto_tipo: 'euro', sconto_1: 10, sconto_2: '100', colore: 'rgb(0, 97, 175)' };
const coupon = { ID: 1, titolo: 'Forni', tipologia: 'coupon', codice_sconto: 'CLUB5', ...money };
/**
 * The colour is deliberately none, and "mai" must not appear in a badge for points.
 */
const points = { sconto_tipo: 'punti', sconto_1: '500', sconto_2: 'mai', colore: 'red;}' };
const inStore = {
  ID: 2,
  titolo: 'Radio',
  tipologia: 'barcode',
  codice_sconto: 'NEGOZIO15',
  ...points,
};

/** What the outside service says comes as a text. */
const wrap = (says: object) => ({ message: JSON.stringify(says) });

test('each promotion says what it brings and where, in its own colour', async () => {
  openPromotionsPage();
  await answer(requests, '/zelvaro-card', card);
  await answer(requests, '/games', wrap([coupon, inStore]));
  // The card number from the first answer is what the promotions are asked with.
  expect(fixture.user.promotions.params()).toEqual({ card: '2980004750218' });
  const first = page.getByRole('article').first();
  // The two amounts touch because there is no space between them in the badge, just a rule.
  await expect.element(first).toHaveTextContent('Forni Promo valida online € 10,00€ 100,00');
  await expect.element(first).toHaveStyle({ backgroundColor: 'rgb(0, 97, 175)' });
  const second = page.getByRole('article').last();
  await expect.element(second).toHaveTextContent('Radio Promo valida in negozio 500 Punti');
  // The invalid colour was dropped, so this one comes from the style sheet.
  await expect.element(second).toHaveStyle({ backgroundColor: 'rgb(172, 83, 0)' });
  await second.click();
  await expect.element(page.getByText('NEGOZIO15')).toBeVisible(); // it makes no barcode
});

test('a refusal of the service keeps the list, an unreadable answer empties it', async () => {
  const { promotions } = fixture.user;
  // The list starts with one entry, so that keeping it and emptying it can be told apart.
  promotions.reset([coupon]);
  const read = (message: string) => {
    const ended = new Promise<string>(resolve => {
      promotions.fetch({
        success: () => resolve('read'),
        error: (_list, refusal) => resolve((refusal as object as Error).message),
      });
    });
    // The request is already waiting here, because the promise runs its function at once and fetch
    // sends within it.
    requests.shift()!.answer({ message });
    return ended;
  };
  // An answer can arrive well and still be a refusal: its text becomes the message of the error,
  // and the list is left alone.
  expect(await read('{"status":true,"text":"Carta bloccata"}')).toBe('Carta bloccata');
  expect(promotions.pluck('titolo')).toEqual(['Forni']);
  expect(await read('[{"ID":1,"titolo":"Frigo"}]')).toBe('read');
  expect(promotions.pluck('titolo')).toEqual(['Frigo']);
  // What can't be parsed counts as read with nothing in it, not as an error.
  expect(await read('<html>')).toBe('read');
  expect(promotions.length).toBe(0);
});

test('a coupon goes into the cart, and stays open when the cart refuses it', async () => {
  openPromotionsPage();
  await answer(requests, '/zelvaro-card', card);
  await answer(requests, '/games', wrap([coupon]));
  await page.getByText('Forni').click();
  await expect.element(page.getByRole('dialog', { name: 'Forni' })).toBeVisible();
  // The refusal stays in force until the mock is given another result below.
  addCoupon.mockRejectedValue({ status: 400 });
  await press('Aggiungi coupon al carrello');
  await vi.waitFor(() => expect(addCoupon).toHaveBeenCalledOnce());
  expect(navigate).not.toHaveBeenCalled();
  addCoupon.mockResolvedValue({});
  // This press is possible only because the refused coupon is still open.
  await press('Aggiungi coupon al carrello');
  await vi.waitFor(() => expect(navigate).toHaveBeenCalledWith('cart', { trigger: true }));
  expect(addCoupon.mock.lastCall![0]).toBe('CLUB5');
  // A tap on plain text inside the coupon closes it, unlike one on the button.
  await page.getByText('Codice coupon').click();
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument();
});

test('whoever has no card hears where to ask for one', async () => {
  openPromotionsPage();
  await answer(requests, '/zelvaro-card', {});
  await vi.waitFor(() => expect(confirm).toHaveBeenCalledOnce());
  // The dialog gives its answer through the function passed as second argument; with 2 the shopper
  // is led to the page for the card.
  confirm.mock.lastCall![1](2);
  expect(navigate).toHaveBeenCalledWith('user/card', { trigger: true });
  // Without a card number the promotions are not asked for at all.
  expect(requests).toEqual([]);
});

// Eight characters reach the upper limit and thirty the lower one. Thirteen show that 28.75 is
// rounded down, and twenty come out even.
test.each([
  [8, 30],
  [13, 28],
  [20, 20],
  [30, 16],
])('a code of %d characters is %d px high', (length, expected) => {
  expect(getFontSize('x'.repeat(length))).toBe(expected);
});
