/*
 * Signs in, opens the hidden switch with an access code, moves the app to another environment and
 * checks that the session is gone.
 */
import { button, signIn } from './shopper.ts';
import { expect, test } from './test.ts';

test('a tester with the access code starts the app on other servers, signed out', async ({
  page,
}) => {
  // The switch forgets all that the phone has stored.
  await page.addInitScript(() => {
    // An init script runs at each load, so these entries are back when the app restarts with its
    // storage emptied, and no introduction or banner covers the buttons.
    localStorage.setItem('app:init', 'true');
    localStorage.setItem('demo:consent', '{}');
  });
  await signIn(page, 'giulia@example.com');
  await expect(button(page, 'MODIFICA PROFILO')).toBeVisible();

  await button(page, 'Informazioni').tap();
  // Four clicks in a row on the version number bring up the question for the code.
  await page.getByText(/^v\. \d/).click({ clickCount: 4 });
  const password = page.getByLabel('Password', { exact: true });
  // Differs from the right code only in the case of one letter, and must be refused.
  await password.fill('demo-env1!');
  await password.press('Enter');
  await expect(page.getByText('Password non valida')).toBeVisible();
  await password.fill('demo-Env1!');
  await password.press('Enter');
  await button(page, 'quality-2').tap();
  await button(page, 'Conferma').tap();

  await expect(page).toHaveURL(/index\.html\?platform=ios/);
  await expect(page.locator('html')).toHaveClass(/not-env-production/);
  await button(page, 'Profilo').tap();
  await expect(button(page, 'ACCEDI')).toBeVisible();
});
