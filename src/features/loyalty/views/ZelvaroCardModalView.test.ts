/*
 * Tests the two ways to a loyalty card through the dialogs the shopper sees: linking an existing
 * one by number, and requesting a new one. The fixture supplies the user, and each request is
 * answered by hand, so the tests can check what is shown between two answers.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { context, pubsub } from '#framework';
import { platform } from '#platform';
import { holdRequests } from '../../../framework/requestsFixture';
import { answer, createLoyaltyFixture, press } from './loyaltyFixture';
import { ZelvaroCardModalView } from './ZelvaroCardModalView';

const requests = holdRequests();
const onNotice = vi.fn();
let fixture: ReturnType<typeof createLoyaltyFixture>;

beforeEach(() => {
  vi.clearAllMocks();
  fixture = createLoyaltyFixture(requests);
  pubsub.on('notify', onNotice);
});

afterEach(() => {
  pubsub.off();
  vi.useRealTimers();
});

const field = (label: string) => page.getByLabelText(label, { exact: true });

test('a card is linked by its number, which the scanner may find', async () => {
  const { zelvaroCard } = fixture.user;
  ZelvaroCardModalView.requestCardAssociation(zelvaroCard);
  const code = page.getByLabelText('Codice della carta');
  await press('Associa Card');
  await expect.element(code).toHaveAccessibleDescription(/deve essere specificato/);
  await code.fill('12a');
  await press('Associa Card');
  await expect.element(code).toHaveAccessibleDescription(/non deve contenere lettere/);
  // Neither the empty number nor the one with a letter may reach the server.
  expect(requests).toEqual([]);
  // The spaces are taken out on entry, which leaves the 13 digits.
  await code.fill('2 980001 200341'); // as the card has it
  await expect.element(code).toHaveValue('2980001200341');

  platform.scanner = {
    prepare: async () => true,
    // The scanner returns 12 digits; the field is expected to put a zero in front to make 13.
    scan: async () => '298000120034',
    stop() {},
  };
  await press('Scansiona Card');
  await expect.element(code).toHaveValue('0298000120034');
  await press('Associa Card');
  const errors = [{ subject: 'code', message: 'Bloccata' }];
  const { data } = await answer(requests, '/associate', { errors }, 400);
  expect(data).toBe('{"code":"0298000120034"}');
  // The card is read again even after a refusal. As it is still not linked, the server's message
  // appears at the field.
  await answer(requests, '/zelvaro-card', { cardAssociated: false });
  await expect.element(code).toHaveAccessibleDescription('Bloccata');

  await press('Associa Card');
  await answer(requests, '/associate', { messages: [{ type: 'INFO', message: 'Fatto' }] });
  // Success alone is not enough: the notice waits until the card has been read again and proves to
  // be linked.
  expect(onNotice).not.toHaveBeenCalled();
  await answer(requests, '/zelvaro-card', { cardNumber: '0298000120034', cardAssociated: true });
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument();
  expect(onNotice).toHaveBeenCalledOnce();
  expect(zelvaroCard.id).toBe('0298000120034');
});

test('a new card is asked for with the profile, the interests and an answer to each consent', async () => {
  ZelvaroCardModalView.requestCard();
  await expect.element(field('Indirizzo')).toHaveValue('Via Torino');
  await expect.element(field('Provincia')).toHaveValue('MI');
  await expect.element(field('Nome')).toBeDisabled();
  await press('Richiedi');
  // A consent without an answer stops the form, so nothing is sent yet.
  await expect.poll(() => document.body.textContent).toContain('Seleziona una opzione');
  expect(requests).toEqual([]);

  for (const refusal of page.getByText('Non acconsento').all()) await refusal.click();
  const telephony = page.getByRole('radiogroup', { name: 'Telefonia' });
  // One interest is set to yes, to see it arrive as true while music goes out as false.
  (telephony.getByRole('radio', { name: 'Sì' }).element() as HTMLElement).click();
  await press('Richiedi');
  const { data } = await answer(requests, '/request-zelvaro-card', { message: 'Accettata' });
  expect(JSON.parse(data!)).toMatchObject({
    firstName: 'Eva',
    birthday: '1985-12-10',
    province: 'MI',
    telephony: true,
    music: false,
    flagNewsletter: false,
    flagPrivacy: false,
  });
  // The form works on a copy of the user, so the address filled in there must not show up on the
  // shopper's own card.
  expect(context.user!.zelvaroCard.get('city')).toBeUndefined();
});
