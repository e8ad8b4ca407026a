/*
 * Runs the favourite store banner against a shop, a cart and a store list built in memory. show()
 * puts these into the shared context, replaces the availability request with a stub and tells the
 * banner that it is in sight. The tests then move fake time past the banner's delay and read the
 * rendered text, the button and the recorded calls. Real timers and the replaced methods come back
 * after each test, so show() has to run anew in each one.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Cache, Collection, context, device, pubsub } from '#framework';
import { ConfirmDeleteCommonModal } from '#shell';
import type { Cart } from '../../cart/models/Cart';
import { Store } from '../../stores/models/Store';
import { Stores } from '../../stores/models/Stores';
import { BannerFavouriteStoreView } from './BannerFavouriteStoreView';
import { prepareShop, showBanner } from './bannerFixture';

prepareShop();
beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

const product = { id: 'TV1' };

/** A shop with one store, which is the favourite one, and a cart that may be collected there or not. */
function show({ lines = [product], canCollect = true, hasServices = false } = {}) {
  // A single store marked as favourite, so the banner shows the store's card instead of its
  // invitation.
  const stores = new Stores([{ code: '7', nameForWeb: 'Lecce', favourite: true }]);
  const place = new Store({ code: '7' });
  // The stub sits on the prototype, so it also catches stores that the list makes from plain
  // records. It answers within the call, and hands over a store only when the cart can be
  // collected. That third argument decides whether the banner goes on to choose a store.
  const check = vi
    .spyOn(Store.prototype, 'checkCartAvailability')
    .mockReset()
    .mockImplementation(function (this: Store, _cart, answer) {
      answer(null, canCollect, canCollect ? place : undefined);
      return this;
    });
  // Both the cart and its entries must be able to fire events, because the banner listens to both
  // of them.
  const cart = Object.assign(new Collection(), {
    entries: Object.assign(new Collection(lines), { hasActiveServicesOverall: () => hasServices }),
    isEmpty: () => cart.entries.length === 0,
    // No delivery store is chosen yet, so a click on the button goes through the question and the
    // choice, not straight to the cart.
    getDeliveryStore: () => undefined as string | undefined,
    chooseStore: vi.fn(async () => {}),
  });
  const navigate = vi.fn();
  Object.assign(context, { cache: new Cache(), cart: cart as object as Cart, tabs: { navigate } });
  Object.assign(context.collections, { stores, districts: new Collection() });
  const banner = showBanner(BannerFavouriteStoreView, { title: 'Scegli', size: 'THREEXONE' });
  // Out of sight the banner would only remember that it has to ask, and the tests would wait in
  // vain.
  banner.setInSight(true);
  return { banner, cart, check, navigate, stores };
}

const findButton = () => document.querySelector<HTMLElement>('.collect');

test.each([
  ['an empty cart', { lines: [] }, undefined, false],
  ['a cart', {}, 'Disponibile per il ritiro entro 5 gg lavorativi', true],
  ['another cart', { canCollect: false }, 'Non disponibile al ritiro in negozio', false],
])('tells whether %s can be collected', async (_case, shop, text, hasButton) => {
  const { banner, check } = show(shop);
  // Just over the banner's delay of 1000 ms, so that the check has run.
  await vi.advanceTimersByTimeAsync(1100);
  await vi.waitFor(() => expect(banner.el.querySelector('.availability')?.textContent).toBe(text));
  // An empty cart has no text to expect, and the banner must settle that without asking the
  // server.
  expect(check).toHaveBeenCalledTimes(text ? 1 : 0);
  expect(Boolean(findButton())).toBe(hasButton);
  expect(banner.el.classList.contains('available')).toBe(hasButton);
});

test('asks once after many changes of the cart, and not while nobody sees the answer', async () => {
  const { banner, cart, check } = show();
  // Each change starts the delay afresh, so twenty changes leave one timer and one request.
  for (let change = 0; change < 20; change++) cart.entries.trigger('change');
  await vi.waitUntil(findButton, 2000);
  expect(check).toHaveBeenCalledOnce();
  // From here a change is noted but starts no timer, so the count stays at one even after the
  // delay.
  banner.setInSight(false);
  cart.entries.trigger('change');
  await vi.advanceTimersByTimeAsync(1100);
  expect(check).toHaveBeenCalledOnce();
});

test('shows the opening times as soon as they are known', async () => {
  const { banner, stores } = show();
  stores.first()!.set({ openingTimes: 'Lunedì: 9 - 20<hr/><br/>Domenica: chiuso' });
  const times = () => banner.el.querySelector<HTMLElement>('.times')!.textContent;
  await vi.waitFor(() => expect(times()).toBe('Lunedì: 9 - 20Domenica: chiuso'));
});

test('has the cart collected there and shows it; a refusal is told', async () => {
  const { cart, navigate } = show();
  await vi.waitUntil(findButton, 2000);
  const onError = vi.fn();
  pubsub.on('error', onError);
  const refusal = new Error('Il ritiro in negozio non è abilitato per questo carrello');
  // Refused just once: the second click finds the stub's normal answer and reaches the cart.
  cart.chooseStore.mockRejectedValueOnce(refusal);
  findButton()!.click();
  await vi.waitFor(() => expect(onError).toHaveBeenCalledWith(refusal));
  expect(navigate).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(600); // a hasty tap doesn't count
  findButton()!.click();
  await vi.waitFor(() => expect(navigate).toHaveBeenCalledWith('cart'));
});

type Question = [{ message: string }, (error: null, isConfirmed: boolean) => void];

test('whoever has services in the cart reads first that a store does not do them', async () => {
  const { cart } = show({ hasServices: true });
  await vi.waitUntil(findButton, 2000);
  const question = vi.spyOn(ConfirmDeleteCommonModal, 'show').mockReturnValue();
  const answer = async (isConfirmed: boolean) => {
    findButton()!.click();
    await vi.waitUntil(() => question.mock.lastCall);
    const [{ message }, done] = question.mock.lastCall as unknown as Question;
    expect(message).toContain('i servizi aggiunti verranno rimossi');
    // Forgets this question, or the wait in the next round would end at once with the old one and
    // its callback.
    question.mockClear();
    done(null, isConfirmed);
    // Gives the click handler time to accept another click, as the second answer needs one.
    await vi.advanceTimersByTimeAsync(600);
  };
  await answer(false);
  expect(cart.chooseStore).not.toHaveBeenCalled();
  await answer(true);
  expect(cart.chooseStore).toHaveBeenCalledOnce();
});

test('without a favourite store a tablet invites to choose one, and a phone shows nothing', async () => {
  const isSmartphone = vi.spyOn(device, 'isSmartphone').mockReturnValue(false);
  const { banner, stores } = show();
  // Takes the favourite away while the banner is shown, so the card has to give way to the
  // invitation.
  stores.onLogout();
  await vi.waitFor(() => expect(banner.el.querySelector('h2')?.textContent).toContain('Scegli'));
  expect(banner.el.hidden).toBe(false);
  isSmartphone.mockReturnValue(true);
  const phone = showBanner(BannerFavouriteStoreView, {});
  expect(phone.el.hidden).toBe(true);
});
