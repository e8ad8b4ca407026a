/*
 * Presses the buttons and keys of the browser's dialogs as a person would, and checks what the
 * callbacks get.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { browserDialogs } from './dialogs';

// A test that fails midway leaves its modal dialog open, which would block the page for the next
// one.
afterEach(() => document.querySelector('dialog')?.remove());

const pressButton = (name: string) => page.getByRole('button', { name }).click();

test('an alert shows its text as text, and answers once it is closed', async () => {
  const callback = vi.fn();
  browserDialogs.alert('<b>Ciao</b>', callback, 'Supporto via chat', 'Chiudi');
  await expect.element(page.getByRole('alertdialog')).toHaveTextContent('<b>Ciao</b>');
  expect(callback).not.toHaveBeenCalled();

  await pressButton('Chiudi');
  await vi.waitFor(() => expect(callback).toHaveBeenCalledOnce());
  expect(document.querySelector('dialog')).toBeNull();
});

// Buttons count from 1, so the second gives 2; Escape closes the dialog without a press, and the
// index stays at its initial 0.
test.each([
  ['the first button', () => pressButton('Annulla'), 1],
  ['the second button', () => pressButton('Confermo'), 2],
  ['the Escape key', () => userEvent.keyboard('{Escape}'), 0],
])('a confirmation closed with %s', async (_case, close, buttonIndex) => {
  const answer = new Promise<number>(resolve =>
    browserDialogs.confirm('Sei sicuro?', resolve, 'Attenzione', ['Annulla', 'Confermo']),
  );
  await close();
  expect(await answer).toBe(buttonIndex);
});

test('the Enter key in a text field agrees', async () => {
  const answer = new Promise(resolve =>
    browserDialogs.prompt('Dai un nome:', resolve, '', ['Annulla', 'Salva'], 'tv '),
  );
  // The typed text follows the given "tv ", and Enter presses the only submit button, the last of
  // the two, hence 2.
  await userEvent.type(page.getByRole('textbox'), '55 pollici{Enter}');
  expect(await answer).toEqual({ buttonIndex: 2, input1: 'tv 55 pollici' });
});
