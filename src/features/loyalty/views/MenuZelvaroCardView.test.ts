/*
 * Drives the card page in a real browser while the requests it sends are held back, so that a test
 * decides when and how the server answers. Before each test a new fixture and a new page are set
 * up and an error listener is attached; afterwards the listeners on pubsub are dropped. A test
 * answers the requests in the order the page makes them and then reads the screen. The last test
 * needs no answers: it passes markup straight to cleanClubContent.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { context, pubsub, type State } from '#framework';
import { holdRequests } from '../../../framework/requestsFixture';
import { cleanClubContent } from './cleanClubContent';
import { answer, createLoyaltyFixture, press } from './loyaltyFixture';
import { MenuZelvaroCardView } from './MenuZelvaroCardView';

const requests = holdRequests();
/**
 * Zero points is a real balance, and the bonus of 30.5 is there to show that the page cuts the
 * cents off: it writes € 30,00.
 */
const card = {
  cardNumber: '2980004750218',
  cardAssociated: true,
  userLoyaltyPoints: 0,
  maxBonus: 30.5,
};
const onError = vi.fn();
let fixture: ReturnType<typeof createLoyaltyFixture>;

beforeEach(() => {
  fixture = createLoyaltyFixture(requests);
  vi.clearAllMocks();
  pubsub.on('error', onError);
  const state: State = fixture.state;
  fixture.show(new MenuZelvaroCardView({ state, animated: false }));
});

afterEach(() => {
  pubsub.off();
  vi.useRealTimers();
});

const text = (words: string) => page.getByText(words, { exact: true });

test('a holder whose card could not be read is not told to have none, and tries again', async () => {
  await answer(requests, '/zelvaro-card', {}, 500);
  await expect.element(text('Riprova')).toBeVisible();
  await expect.element(text('Nessuna Zelvaro Club')).not.toBeInTheDocument();
  await press('Riprova');
  await answer(requests, '/zelvaro-card', card);
  await expect.element(text('N° 2980004750218')).toBeVisible();
  await expect.element(page.getByText('0 Punti | € 30,00')).toBeVisible();
  await press('Mostra barcode');
  await expect.element(page.getByRole('img', { name: '2980004750218' })).toBeVisible();

  // The sign-in has to be gone before the event, because the page asks for it again while it draws
  // in reply to "logout".
  Object.assign(context.auth, { isLoggedIn: () => false });
  pubsub.trigger('logout', fixture.user);
  await expect.element(text('Nessuna Zelvaro Club')).toBeVisible();
  expect(document.body.textContent).not.toContain('Eva');
  expect(document.querySelector('.barcode')).toBeNull();
});

test('an old balance does not pass for that of today', async () => {
  const before = { ...card, userLoyaltyPoints: 200 }; // an order has used them since
  // Set silently, the card tells the page nothing. Its number can be drawn, but the page still
  // counts the balance as unread and holds it back.
  fixture.user.zelvaroCard.set(before, { silent: true });
  await answer(requests, '/zelvaroclub', {});
  await expect.element(text('N° 2980004750218')).toBeVisible();
  await expect.element(page.getByText('200 Punti')).not.toBeInTheDocument();
  await answer(requests, '/zelvaro-card', card);
  await expect.element(page.getByText('0 Punti | € 30,00')).toBeVisible();
  fixture.state.trigger('reopened'); // in another tab the shopper may have won some points
  await answer(requests, '/zelvaro-card', { ...card, userLoyaltyPoints: 50 });
  await expect.element(page.getByText('50 Punti | € 30,00')).toBeVisible();
  pubsub.trigger('login', 'eva@example.com');
  // This failure meets a card that is already known: its number stays, and the retry takes the
  // place of the balance.
  await answer(requests, '/zelvaro-card', {}, 500);
  await expect.element(text('Riprova')).toBeVisible();
  await expect.element(text('N° 2980004750218')).toBeVisible();
  // The words match as a part of the text, so "0 Punti" rules out "50 Punti" as well as "0 Punti".
  await expect.element(page.getByText('0 Punti')).not.toBeInTheDocument();
});

test('without a balance the points are not shown', async () => {
  // Minus one is a number but no balance, so the page explains that the check is not available.
  await answer(requests, '/zelvaro-card', { ...card, userLoyaltyPoints: -1 });
  await expect.element(page.getByText('Il controllo sul tuo saldo')).toBeVisible();
});

test('a card that the server keeps linked comes back', async () => {
  await answer(requests, '/zelvaro-card', card);
  await press('Dissocia card');
  // The first press opens the question, the second one confirms it.
  await press('Dissocia');
  // The card is gone before the request to dissociate has been answered.
  await expect.element(text('Nessuna Zelvaro Club')).toBeVisible();
  await answer(requests, '/dissociate', {}, 500);
  await answer(requests, '/zelvaro-card', card);
  await expect.element(text('N° 2980004750218')).toBeVisible();
  expect(fixture.user.haveZelvaroCard()).toBe(true);
  expect(onError).toHaveBeenCalledOnce();
});

test('what the club tells can neither act nor load anything by its style', async () => {
  const content = await cleanClubContent(`
    <h2 style="color: red; background: url(https://x.example/spy.png)">Club</h2>
    <form><input></form><img src="/a.png" onerror="alert(1)"><a href="javascript:alert(1)">no</a>`);
  const holder = document.createElement('div');
  holder.append(content);
  const style = holder.querySelector('h2')!.getAttribute('style');
  // The colour survives while the background with its address is dropped, so the style is filtered
  // by declaration and not thrown away whole.
  expect(style).toMatch(/^color: red;/);
  expect(style).not.toContain('spy');
  expect(holder.querySelector('form, input, [onerror], [href]')).toBeNull();
  expect(holder.querySelector('img')!.src).toMatch(/^http.*\/a\.png$/);
});
