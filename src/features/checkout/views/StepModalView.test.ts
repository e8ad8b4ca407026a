/*
 * Runs the profile modal in a real browser page, from opening it to its callback, for both
 * outcomes: completed and closed.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { context, ViewStack } from '#framework';
import { User } from '../../account/models/User';
import { beginRun, connectShop } from '../../cart/models/shopFixture';
import { CompleteProfileAndPayModalView } from './CompleteProfileAndPayModalView';

connectShop();

// Each test gets a new view stack and user, so no modal or tax code carries over.
beforeEach(() => {
  beginRun();
  context.viewstack = new ViewStack();
  document.body.replaceChildren(context.viewstack.el);
  // Three characters, too short on purpose: the first submit must fail.
  context.user = new User({ uid: 'ada@example.com', taxCode: 'ABC' } as never);
});

test('a profile is completed before the payment, or not at all', async () => {
  const onEnd = vi.fn();
  CompleteProfileAndPayModalView.completeProfileAndPay(onEnd);
  await page.getByRole('button', { name: 'Continua' }).click();
  await expect.element(page.getByText(/avere necessariamente 16 caratteri/)).toBeVisible();
  // Typed with spaces it is 19 characters long, without them 16. The stored value expected below
  // shows that the spaces are dropped before the check.
  await page.getByLabelText('Codice fiscale').fill('FRR GLI 88E49 F205K');
  await page.getByRole('button', { name: 'Continua' }).click();
  await vi.waitFor(() => expect(onEnd.mock.calls).toEqual([[true]]));
  expect(context.user!.get('taxCode')).toBe('FRRGLI88E49F205K');

  // Clears the recorded calls so that the second outcome is counted alone.
  onEnd.mockClear();
  CompleteProfileAndPayModalView.completeProfileAndPay(onEnd);
  await page.getByRole('button', { name: 'Chiudi' }).last().click();
  await vi.waitFor(() => expect(onEnd.mock.calls).toEqual([[false]]));
});
