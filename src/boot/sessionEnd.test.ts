/*
 * Ends a shopper's session in the middle of an errand and reads the notices that follow. Each
 * errand runs against three ways for a session to end, and each time exactly one notice must say
 * what was lost, then go away with the next sign-in. The shop behind it is a fixture in which a
 * fault can be planned for the path of a request, before the errand sends it. The notice center is
 * shared by the whole file, so a round is over only when it is empty again.
 */
import { expect, test, vi } from 'vitest';
import { ButtonWishlistView } from '#buttons';
import { context, type FormView, pubsub } from '#framework';
import { recordPlatform } from '#platform';
import { NotificationCenterView, screens } from '#shell';
import { changeCart } from '../features/cart/models/changeCart';
import { planFault, signIn } from '../features/cart/models/shopFixture';
import {
  createPhone,
  openCheckout,
  type Road,
  tv,
} from '../features/checkout/controllers/checkoutFixture';
import {
  type CheckoutScreen,
  completeCheckout,
} from '../features/checkout/controllers/completeCheckout';
import {
  CancelReturnOrder,
  type ReturnCompletion,
} from '../features/orders/models/CancelReturnOrder';
import { Address } from '../features/profile/models/Address';
import { home } from '../features/profile/views/pageFixture';
import { ShipmentInfoPage } from '../features/profile/views/ShipmentInfoPage';
import { Stores } from '../features/stores/models/Stores';
import { StoresListDetailPage } from '../features/stores/views/StoresListDetailPage';

const center = new NotificationCenterView();
document.body.append(center.el);
/**
 * What stands there now, while "notices" below also keeps what has already gone.
 */
const read = () => [...center.el.children].map(notice => notice.textContent!.trim());

/** All that were ever shown. */
const notices: Node[] = [];
/**
 * A notice that comes and goes between two looks, or is replaced by one with the same words, would
 * escape read(). The observer reports it all the same.
 */
const observer = new MutationObserver(changes =>
  notices.push(...changes.flatMap(({ addedNodes }) => [...addedNodes])),
);
// Without subtree, so a change inside a notice doesn't count as another notice.
observer.observe(center.el, { childList: true });

/** Brings a shopper to the checkout, from where they do something else as well. */
async function openShop(road: Road = 'IngenicoCard') {
  planFault();
  const page = await openCheckout(road);
  // Passes a sign-in on to those who listen to pubsub instead of the auth.
  context.auth.on('login', () => pubsub.trigger('login'));
  // Answers at once, so no test has to go through the sign-in screen.
  screens.requestSignIn = (_options, callback) => void callback(true, true);
  return page;
}

const order = { orderCode: '1990000', lineNumber: 1 };
const createRequest = () => new CancelReturnOrder({}, { parent: {} });

function writeNote() {
  const productCode = tv.id as string;
  const item = context.user!.wishList.add({ productCode });
  item.updateNote({}, { productCode, comment: 'Per Eva' });
}

function saveAddress({ state }: CheckoutScreen) {
  const address = new Address(home, { type: 'shipping', parent: context.user });
  const page = new ShipmentInfoPage({ state, model: address, originalModel: address });
  // Page and form are drawn by hand, one after the other, because the form is a part of the page
  // and onSave follows in the same turn.
  page.renderNow();
  page.getSubView<FormView>('form')!.renderNow();
  return page.onSave();
}

function chooseFavouriteStore({ state }: CheckoutScreen) {
  const stores = new Stores([{ code: '450', nameForWeb: 'Lecce' }]);
  context.collections.stores = stores;
  new StoresListDetailPage({ state, model: stores.first()! }).onFavouriteButtonClick();
}

function leaveProvider(page: CheckoutScreen) {
  // The phone must be in place before the checkout begins.
  recordPlatform(createPhone());
  return completeCheckout(page);
}

/**
 * Each text lands between "La tua sessione è scaduta: " and a full stop, so it begins with a small
 * letter and has no stop of its own.
 */
const losses = {
  cancellation: 'la richiesta di annullamento non è stata inviata',
  return: 'la richiesta di reso non è stata inviata',
  wish: 'la lista dei desideri non è cambiata',
  address: "l'indirizzo non è stato salvato",
  store: 'il negozio preferito non è cambiato',
  other: 'quello che stavi facendo non è andato a buon fine',
  order: "l'ordine non è partito e non hai speso nulla",
};

type Errand = (page: CheckoutScreen) => unknown;

/** Each with the request that would do it. */
const errands: [path: string, loss: keyof typeof losses, run: Errand, road?: Road][] = [
  ['/selfcancel', 'cancellation', () => createRequest().cancelOrder(order)],
  ['/returns/create', 'return', () => createRequest().returnOrder(order)],
  [
    '/returns/update',
    'return',
    () => createRequest().returnOrderFinalize(order as ReturnCompletion),
  ],
  ['/wishlist/add', 'wish', () => new ButtonWishlistView({ model: tv }).toggle()],
  ['/wishlist/add/comment', 'wish', writeNote],
  ['/shippingaddress', 'address', saveAddress],
  ['/setmobileappinfo', 'store', chooseFavouriteStore],
  ['/entries', 'other', ({ model }) => changeCart(model.add(tv))],
  ['/placeorder', 'order', completeCheckout, 'IngenicoCard'],
  ['/verify', 'order', completeCheckout, 'IngenicoCard'],
  ['/authorize', 'order', completeCheckout, 'IngenicoCard'],
  ['/placeorder', 'order', completeCheckout, 'ApplePay'],
  ['/verify/applepay', 'order', completeCheckout, 'ApplePay'],
  ['/authorize/applepay', 'order', completeCheckout, 'ApplePay'],
  ['/placeorder', 'order', completeCheckout, 'PagamentoCassa'],
  ['/revertcart', 'order', leaveProvider, 'IngenicoPaypal'],
];

/** How the session ends in it. */
const ends: Record<string, (path: string, run: () => unknown) => unknown> = {
  'the server refuses the request'(path, run) {
    planFault('a token that has run out', path);
    return run();
  },
  'the session has run out before it'(_path, run) {
    // The negative time puts the end of the token in the past, so the session is over before the
    // errand sends anything. No fault is planned, and the path isn't used.
    context.auth.saveResponse({ access_token: 'old', refresh_token: 'old', expires_in: -1 });
    return run();
  },
  'another request finds out first'(path, run) {
    planFault('a token that has run out', path);
    // Not awaited yet: the errand has to be under way when the session ends in the next line. Its
    // own refusal then meets a session that is already over, and must not bring a second notice.
    // The promise is returned so that the test still waits for it.
    const errand = run();
    context.auth.endSession();
    return errand;
  },
};

test.each(errands)(
  'whoever is signed out at "%s" reads once what has become of it: %s',
  async (path, loss, run, road) => {
    // All three ends run in one test, so each expectation carries the name of the end to show
    // which one failed.
    for (const [end, begin] of Object.entries(ends)) {
      const page = await openShop(road);
      // Kept while the shopper is still signed in, for the search in the storage and for signing
      // in again.
      const username = context.auth.userId!;
      // Emptied in place, because the observer goes on filling this same array.
      notices.length = 0;
      // An errand that rejects would fail the test here, so each has to deal with the lost session
      // itself.
      await begin(path, () => run(page));
      const text = `La tua sessione è scaduta: ${losses[loss]}.\nAccedi di nuovo per ritrovare il tuo carrello e i tuoi ordini.`;
      await vi.waitFor(() => expect(read(), end).toEqual([text]));
      // Opening a cart after the session has ended must neither remove the notice nor add another.
      await context.cart!.open();
      expect(read(), end).toEqual([text]);
      expect(JSON.stringify(localStorage), end).not.toContain(username); // nobody else reads who it was

      await signIn(username);
      await vi.waitFor(() => expect(read(), end).toEqual([]));
      // Counts the whole round, the new sign-in included. Two equal notices, one after the other,
      // would look right to read() but give 2 here.
      expect(notices, end).toHaveLength(1);
    }
  },
);

test('a sign-in that is refused at once has ended no session', async () => {
  await openShop();
  const username = context.auth.userId!;
  // The shopper is signed out before the fault is planned, so the refusal at "/profile" meets a
  // sign-in and not a running session. The error goes to the caller, and no notice may appear.
  context.auth.logout({ silent: true });
  planFault('a token that has run out', '/profile');
  await expect(signIn(username)).rejects.toMatchObject({ status: 401 });
  expect(read()).toEqual([]);
});

test('where money may have moved, nobody reads that nothing was ordered', async () => {
  const page = await openShop();
  // Bound, because the method is called below without its order.
  const send = page.order.send.bind(page.order);
  page.order.send = (action, changes) => {
    const answer = send(action, changes);
    // The request has left and its answer is still open when the session ends. Ending it before
    // the send would test another case, in which no money can have moved.
    if (action === 'authorize') context.auth.endSession();
    return answer;
  };
  planFault('a lost answer', '/authorize');
  await completeCheckout(page);
  // The first notice names no loss, unlike those of the errands, and the second says that the
  // outcome of the payment isn't known. Their order counts as well. Both are still in the shared
  // center when the test ends, so a test added after this one may find them there.
  const news = [
    'La tua sessione è scaduta.\nAccedi di nuovo per ritrovare il tuo carrello e i tuoi ordini.',
    expect.stringContaining('non sappiamo ancora se il pagamento è riuscito'),
  ];
  await vi.waitFor(() => expect(read()).toEqual(news));
});
