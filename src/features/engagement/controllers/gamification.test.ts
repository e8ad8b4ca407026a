/*
 * Plays the games of the loyalty club through GamificationController, from the call to the notice
 * or page that the shopper sees. Requests are held until a test answers them by path, so a game is
 * started without awaiting it, then answered, then checked. Notices and errors land in one shared
 * list, which is emptied before each test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { context, pubsub } from '#framework';
import { recordPlatform } from '#platform';
import { holdRequests } from '../../../framework/requestsFixture';
import { answer, createLoyaltyFixture, press } from '../../loyalty/views/loyaltyFixture';
import { GamificationController } from './gamification';
import '../../loyalty'; // or a test would wait for its code

const requests = holdRequests();
const notices: unknown[][] = [];
/**
 * What the scanner reads; undefined stands for a scan that was cancelled.
 */
let scannedCode: string | undefined;

const card = { cardNumber: '2980004750218', cardAssociated: true };

beforeEach(() => {
  const { user } = createLoyaltyFixture(requests);
  user.zelvaroCard.set(card);
  recordPlatform({
    scanner: { prepare: async () => true, scan: async () => scannedCode, stop() {} },
  });
  notices.length = 0;
  pubsub.on('notify', (text, options) => notices.push([text, options]));
  // An error is recorded as its message alone, a notice with its options, so the length of an
  // entry tells the two apart.
  pubsub.on('error', failure => notices.push([(failure as Error).message]));
});

afterEach(() => {
  // Otherwise the listeners of earlier tests would record every notice again.
  pubsub.off();
  vi.useRealTimers();
});

/**
 * The server's answer is JSON packed as a string into the message of another object.
 */
const wrap = (says: object) => ({ message: JSON.stringify(says) });
const noPrize = 'Siamo spiacenti, ma il gioco non è attivo.';

// An inactive game shows its own text if it brings one. An empty answer and one that isn't JSON
// both fall back to the standard sentence, while a refusal with a status goes out as an error.
test.each([
  ['no prize', wrap({ active: 'false', info_1: 'Ritenta' }), ['Ritenta', { showIcon: false }]],
  ['nothing', {}, [noPrize, { showIcon: false }]],
  ['no JSON', { message: '<html>' }, [noPrize, { showIcon: false }]],
  ['a refusal', wrap({ status: 1, text: 'Codice scaduto' }), ['Codice scaduto']],
])('a scanned code that brings %s', async (_what, says, notice) => {
  scannedCode = 'ZEL 1';
  // Awaiting this here would hang, as the game waits for the answer that the next line gives.
  const play = GamificationController.playPromoscanner();
  const request = await answer(requests, '/games/promoscanner/active', says);
  expect(JSON.parse(request.data!)).toEqual({
    type: 'promoscanner',
    promocode: 'ZEL 1',
    cardNumber: '2980004750218',
  });
  await play;
  expect(notices).toEqual([notice]);
});

test('a cancelled scan plays nothing', async () => {
  scannedCode = undefined;
  const onEnd = vi.fn();
  await GamificationController.playPromoscanner(onEnd);
  expect(onEnd).toHaveBeenCalledOnce();
  // Nothing was sent and nobody was told anything.
  expect([requests, notices]).toEqual([[], []]);
});

test('whose profile has not come may play once it can be read', async () => {
  const { user } = context;
  delete context.user;
  const fetchUser = vi.fn<(done: (failure?: Error) => void) => void>();
  Object.assign(context.auth, { fetchUser });
  // Holds for one call only: the first attempt fails with a notice and opens no page, the second
  // finds the user restored.
  fetchUser.mockImplementationOnce(done => done(new Error('Fuori servizio')));
  await GamificationController.openPromoscannerPage();
  expect(notices).toEqual([['Fuori servizio']]);
  expect(document.querySelector('.promoscanner-page')).toBeNull();

  fetchUser.mockImplementationOnce(done => {
    context.user = user;
    done();
  });
  // Not awaited, because the card has to be answered before the page can open.
  GamificationController.openPromoscannerPage();
  await answer(requests, '/zelvaro-card', card);
  await expect.element(page.getByRole('button', { name: 'Scansiona' })).toBeVisible();
});

const points = { sconto_tipo: 'punti', info_1: 'Bravo <b>tu</b>', info_2: 'Sulla tua carta' };

// The kind of prize decides the unit. Points without an amount read "0 punti", whereas euros and
// percentages without one leave the bare sign. The tags in info_1 turn up in the text content, so
// the page shows them as written and makes no element of them.
test.each([
  [points, 'Complimenti! Bravo <b>tu</b> 0 punti Sulla tua carta'],
  [{ ...points, sconto_1: 50 }, 'Complimenti! Bravo <b>tu</b> 50 punti Sulla tua carta'],
  [{ sconto_tipo: 'euro', info_2: 'In negozio' }, 'Complimenti! In negozio €'],
  [{ sconto_tipo: 'percentuale' }, 'Complimenti! %'],
])('who shakes the phone wins %o, and can use it', async (prize, text) => {
  GamificationController.playShake();
  const request = await answer(requests, '/eva@example.com/games/shake/active', {
    message: JSON.stringify({ active: 'true', ...prize }),
  });
  // Compared as a string, so the order of the keys counts too.
  expect(request.data).toBe(
    '{"type":"shake","active":false,"sconto_tipo":"","sconto_1":"","sconto_2":"","info":"","cardNumber":"2980004750218"}',
  );
  await expect.element(page.getByRole('heading', { name: 'Complimenti!' })).toBeVisible();
  const lines = document.querySelector('.activated-game-page .overflow-scroll')!;
  // The template's line breaks and indentation are folded into single spaces before comparing.
  expect(lines.textContent.replace(/\s+/g, ' ').trim()).toBe(text);

  // The button leads on to the promotions, which read the card again and then the list of games,
  // here an empty one.
  await press('Le mie promo');
  await answer(requests, '/zelvaro-card', card);
  await answer(requests, '/games', wrap([]));
  await expect.element(page.getByText('Non hai delle promo attive')).toBeVisible();
});
