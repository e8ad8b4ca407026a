/*
 * Feeds the notification center through pubsub and checks which notice comes up, with what text
 * and class, and how long it stays. Each test gets a center of its own with the Italian texts
 * loaded. Within a test the order of events matters, because the center remembers the current
 * notice and the one that explains a sign-out, and decides by them what to replace.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { type Context, context, pubsub, setLocale, setTranslations, ViewStack } from '#framework';
import texts from '../../../../locales/it_IT/default.json';
import errors from '../../../../locales/it_IT/errors.json';
import { Notification } from '../../models/Notification';
import { ServerErrorModalView } from '../modals/ServerErrorModalView';
import { NotificationCenterView } from './NotificationCenterView';

/**
 * Expected wherever a failure brings no words for the shopper, such as a lost connection, a page
 * of HTML or an empty list of errors.
 */
const unknownError = 'Abbiamo avuto difficoltà a contattare il server. Riprova tra un momento';

let center: NotificationCenterView;

beforeEach(() => {
  setLocale('it_IT');
  setTranslations({ default: { it_IT: texts }, errors: { it_IT: errors } });
  center = new NotificationCenterView();
  document.body.replaceChildren(center.el);
});

// Real timers come back first, so that a test with fake ones cannot stall the waiting of the next.
afterEach(() => {
  vi.useRealTimers();
  center.destroy();
  pubsub.off();
});

/**
 * Looks up the current notice on each call, so after a replacement it gives the new one. It throws
 * when there is none.
 */
const notice = () => center.currentNotificationView!.el;
/**
 * The content may not be drawn yet; querySelector then gives null, the access throws, and waitFor
 * tries again.
 */
const readNotice = () => vi.waitFor(() => notice().querySelector('.content')!.textContent!.trim());

/**
 * Used twice below, bare and as the responseJSON of a request: both shapes must lead to the same
 * Italian text.
 */
const wrongPassword = { errors: [{ type: 'InvalidGrant', message: 'Bad credentials' }] };

test.each([
  ['a text', 'Negozio chiuso', 'Negozio chiuso'],
  ['the key of a text', 'timeout', unknownError],
  ['an Error', new Error('Payment not completed'), 'Pagamento non completato'],
  ['a server record', wrongPassword, 'Username o password errati'],
  ['a refused request', { status: 400, responseJSON: wrongPassword }, 'Username o password errati'],
  ['an answer in words', { status: 500, responseText: 'Servizio sospeso' }, 'Servizio sospeso'],
  [
    'an answer in JSON',
    { status: 400, responseText: '{"type":"Contact info"}' },
    'Contatto errato',
  ],
  ['a page of the gateway', { status: 502, responseText: '<html>Bad Gateway' }, unknownError],
  ['no connection', { status: 0, statusText: 'error' }, unknownError],
  ['no connection, as a record', { status: 0, message: 'Internet disconnected' }, unknownError],
  ['an answer without a message', { status: 500, responseJSON: { errors: [] } }, unknownError],
])('"error" with %s is red and Italian', async (_case, failure, text) => {
  pubsub.trigger('error', failure);
  expect(notice().className).toContain('notification-error');
  expect(await readNotice()).toBe(text);
});

test('code that did not come asks for a new start', () => {
  context.viewstack = new ViewStack();
  // One error object travels twice, first as the payload of the event on the window, then as the
  // failure on pubsub.
  const payload = new TypeError('Failed to fetch dynamically imported module');
  window.dispatchEvent(Object.assign(new Event('vite:preloadError'), { payload }));
  pubsub.trigger('error', payload);
  expect(context.viewstack.getView()).toBeInstanceOf(ServerErrorModalView);
  // parseErrors returns as soon as it has asked for the dialog, so no notice is made beside it.
  expect(center.currentNotificationView).toBeUndefined();
});

// Where an answer holds several messages, as with "Uno" and "Due", only the first is shown.
test.each([
  ['a text', 'desc_pre_order', texts.desc_pre_order],
  ['a message', { message: 'Indirizzo impostato correttamente' }, 'Informazioni salvate'],
  ['messages', { messages: [{ message: 'Uno' }, { message: 'Due' }] }, 'Uno'],
  ['nested messages', { messages: { messages: [{ message: 'Uno' }] } }, 'Uno'],
  ['a ready notice', new Notification({ message: 'Uno' }), 'Uno'],
  ['a record of its own', { toNotification: () => ({ message: 'Uno' }) }, 'Uno'],
  ['markup', '<img src=x onerror="alert(1)"><b>5 < 6</b>\n&egrave; vero', '5 < 6\nè vero'],
])('"notify" with %s shows the text', async (_case, payload, text) => {
  pubsub.trigger('notify', payload);
  expect(await readNotice()).toBe(text);
  // The text alone would not prove that the markup is gone: a b or img element could still stand
  // around it.
  expect(notice().querySelector('.content :is(b, img)')).toBeNull();
});

test('an answer that tells of an error is red', () => {
  // It comes in by "notify", but the type ERROR makes parseNotifications pick the red view.
  pubsub.trigger('notify', { messages: [{ type: 'ERROR', message: 'Buono scaduto' }] });
  expect(notice().className).toContain('notification-error');
});

test('what holds no message leaves the notice on screen', () => {
  pubsub.trigger('notify', 'Salvato');
  const shown = center.currentNotificationView;
  // An empty list is truthy, so { messages: [] } gets as far as parseJSON and is dropped only
  // because no message comes out.
  for (const payload of [{}, undefined, { messages: [] }]) pubsub.trigger('notify', payload);
  for (const failure of [null, { status: 0, statusText: 'abort' }, new Error('abort')]) {
    pubsub.trigger('error', failure);
  }
  // Compares identity: a new notice with the same text would fail here.
  expect(center.currentNotificationView).toBe(shown);
});

test('who reads what has become of the cart still reads that the payment was refused', async () => {
  // This view marks a consequence, which add() puts below a failure instead of replacing it.
  const attention = { view: 'NotificationAttentionView', autohide: false } as const;
  pubsub.trigger('error', 'Il pagamento è stato rifiutato');
  pubsub.trigger('notify', 'Il tuo carrello è cambiato', attention);
  await vi.waitFor(() => expect(center.el.textContent).toMatch(/rifiutato.*cambiato/s));
  pubsub.trigger('notify', 'Il tuo carrello è cambiato di nuovo', attention);
  // The second consequence finds the first as the current notice and replaces it, while the
  // failure stays: two children, not three.
  await vi.waitFor(() => expect(center.el.children).toHaveLength(2));
});

test('a new total stays in light blue until it is tapped, and the trackers hear of it', async () => {
  const onAnalytics = vi.fn();
  center.listenTo(pubsub, 'analytics', onAnalytics);
  const fallenCheckoutGA4EventDTO = { event: 'checkout_error', error_detail: 'total' };
  const type = 'DIFFERENT_TOTAL_PRICE';
  pubsub.trigger('error', { responseJSON: { type, fallenCheckoutGA4EventDTO } });

  // The whole class name is compared, so it also shows that "autohide" is not set.
  expect(notice().className).toBe('notification notification-important');
  expect(onAnalytics).toHaveBeenCalledExactlyOnceWith(fallenCheckoutGA4EventDTO, 'checkout_error');
  await page.getByRole('button', { name: 'Chiudi' }).click();
  await vi.waitFor(() => expect(center.el.childElementCount).toBe(0));
  expect(center.currentNotificationView).toBeUndefined();
});

test('a hint goes after its time, a long text only when it has been read', async () => {
  // Must come before the notice is made, or its timeout would run on the real clock.
  vi.useFakeTimers();
  pubsub.trigger('notify', 'Premi di nuovo per uscire', { timeout: 3500, showIcon: false });
  vi.advanceTimersByTime(3400);
  expect(notice().className).toBe('notification autohide no-icon');
  // 3400 + 200 = 3600 ms, just past the timeout of 3500.
  vi.advanceTimersByTime(200);
  expect(notice().classList).toContain('hide');

  pubsub.trigger('notify', 'desc_lowStock');
  // No timeout is given here: the long text must outlast 15 seconds and be on its way out by 30.
  vi.advanceTimersByTime(15_000);
  expect(notice().classList).not.toContain('hide');
  vi.advanceTimersByTime(15_000);
  expect(notice().classList).toContain('hide');
});

test('a second notice takes the place of the first at once', async () => {
  pubsub.trigger('notify', 'Uno');
  pubsub.trigger('error', 'Due');
  // The anchors matter: "Uno" anywhere in the center would break the match.
  await vi.waitFor(() => expect(center.el.textContent).toMatch(/^\s*Due\s*$/));
  expect(center.el.ariaLive).toBe('assertive');
});

test('what explains a sign-out stays above later notices until the next sign-in', async () => {
  const explain = (text: string) =>
    pubsub.trigger('notify', text, { autohide: false, explainsSignOut: true });
  explain('Sessione scaduta');
  pubsub.trigger('error', 'Errore nel reso'); // in the same moment it only follows
  // The explanation is still on screen, so its model gets the new text and no second notice
  // appears.
  explain('Sessione scaduta: il reso non è partito');
  // The center ends its silence for errors in a timeout of its own, set earlier. This one fires
  // after it, so the errors below are shown again.
  await new Promise(resolve => setTimeout(resolve));
  const read = () => [...center.el.children].map(({ textContent }) => textContent!.trim());
  for (const text of ['Prodotto esaurito', 'Prodotto aggiunto']) {
    pubsub.trigger(text === 'Prodotto aggiunto' ? 'notify' : 'error', text);
    // The explanation is put in front and later notices behind it. "Prodotto aggiunto" replaces
    // "Prodotto esaurito", so there are two children each time.
    await vi.waitFor(() =>
      expect(read()).toEqual(['Sessione scaduta: il reso non è partito', text]),
    );
  }
  // Only the explanation hides on a login; the ordinary notice beside it stays.
  pubsub.trigger('login');
  await vi.waitFor(() => expect(read()).toEqual(['Prodotto aggiunto']));
});

test('a link in an explanation works without closing it, a swipe closes it', async () => {
  pubsub.trigger('notify', 'Il negozio?\n<span class="stores">Clicca qui</span>', {
    view: 'NotificationInformationView',
    allowedTags: '<span>',
    classCSSWtoNavigate: '.stores',
    autohide: false,
  });
  await page.getByText('Clicca qui').click();
  expect(notice().classList).not.toContain('hide');
  // This short notice has nothing to scroll, so the same gesture that moves a long one closes it.
  notice().dispatchEvent(new Event('touchmove'));
  expect(notice().classList).toContain('hide');
});

test('a notice higher than the screen scrolls under the finger, and a tap closes it', async () => {
  // Sixty lines make the content higher than the window, while the notice itself is kept within
  // it.
  pubsub.trigger('notify', 'Una riga\n'.repeat(60));
  await vi.waitFor(() => expect(notice().scrollHeight).toBeGreaterThan(innerHeight));
  expect(notice().clientHeight).toBeLessThanOrEqual(innerHeight);
  notice().dispatchEvent(new Event('touchmove'));
  expect(notice().classList).not.toContain('hide');
  notice().click();
  expect(notice().classList).toContain('hide');
});

test('a product is announced by its name, and leads to the cart', async () => {
  const navigate = vi.fn();
  context.page = { navigate } as unknown as Context['page'];
  // Just what the notice asks of a product: a title and a picture, which may be null.
  const externalModel = { get: () => 'Smart TV', getProductImage: () => null };
  const product = {
    toNotification: () => ({ view: 'NotificationAddToCartView' as const, externalModel }),
  };
  // The options are spread over what the record gives, so they can add "clickable" here and change
  // the view below.
  pubsub.trigger('notify', product, { clickable: true });
  await expect.element(page.getByText('Smart TV')).toBeVisible();
  await page.getByRole('button', { name: 'Vai al carrello' }).click();
  expect(navigate).toHaveBeenCalledWith('cart', { trigger: true });

  pubsub.trigger('notify', product, { view: 'NotificationAddToWishlistView' });
  await expect.element(page.getByText('Prodotto aggiunto alla lista desideri')).toBeVisible();
});

test('a product of another category can begin a new comparison', async () => {
  const startNewCompare = vi.fn();
  Object.assign(context, { collections: { comparedProducts: { startNewCompare } } });
  const view = 'NotificationStartNewCompareView';
  // An Error has a message and so passes through "notify" like an answer; the view from the
  // options wins over the plain one.
  pubsub.trigger('notify', new Error('Non si può confrontare'), { view });
  await page.getByRole('button', { name: 'Inizia una nuova comparazione' }).click();
  expect(startNewCompare).toHaveBeenCalledOnce();
  // The button must also close the notice, and the center forgets it only once it has gone.
  await vi.waitFor(() => expect(center.currentNotificationView).toBeUndefined());
});
