/*
 * Drives the account tab through sign-up, sign-in, sign-out and password change, and through the
 * refusals a shopper can meet there. The helpers tap their way through one step and rely on where
 * the last one left the page: openProfile comes first, and signIn and fillSignUp need a page that
 * shows ACCEDI. Accounts live in the shop's server, so a test that must not meet another's shopper
 * makes its address with createAddress. The refusals table is turned into tests by a loop, which
 * plays an entry, waits for its message and compares the fields with what was typed.
 */
import { button, createAddress, field } from './shopper.ts';
import { expect, type Page, test } from './test.ts';

async function fill(page: Page, values: Record<string, string>) {
  for (const [label, value] of Object.entries(values)) await field(page, label).fill(value);
}

/**
 * Waits until the boot placeholder is gone, so that the first tap of a test reaches the app.
 */
async function openProfile(page: Page) {
  await page.goto('/?platform=ios#user');
  await expect(page.locator('#boot-placeholder')).toHaveCount(0);
}

/**
 * The two labels differ only in case: ACCEDI opens the form, Accedi sends it. The outcome isn't
 * awaited here, because refused sign-ins come this way too; the caller checks what follows.
 */
async function signIn(page: Page, email: string, password = 'Prova-1234') {
  await button(page, 'ACCEDI').tap();
  await fill(page, { 'E-mail o username': email, Password: password });
  await button(page, 'Accedi').tap();
}

async function signOut(page: Page) {
  await button(page, 'Profilo').tap(); // back to the first page of the tab
  await button(page, 'Esci').tap();
  // The button that opened the question is called Esci as well, so the search is limited to the
  // dialog.
  await page.getByRole('dialog').getByRole('button', { name: 'Esci' }).tap();
  await expect(button(page, 'ACCEDI')).toBeVisible();
}

async function openPasswordPage(page: Page) {
  await button(page, 'MODIFICA PROFILO').tap();
  await button(page, 'Cambia la password').tap();
}

/**
 * Fills the form but doesn't send it, so that a caller can still change a field. The confirmation
 * is typed in lower case: an address with a capital passes only if the form ignores case when it
 * compares the two.
 */
async function fillSignUp(page: Page, email: string) {
  await button(page, 'ACCEDI').tap();
  await button(page, 'Registrati').tap();
  await fill(page, {
    Nome: 'Paola',
    Cognome: 'Neri',
    'E-mail': email,
    'Conferma e-mail': email.toLowerCase(),
    'Data di nascita': '1990-05-31',
    Password: 'Prova-1234',
    'Conferma password': 'Prova-1234',
    Telefono: '+39 333 1234567',
  });
  // all() takes the choices present at that moment and doesn't wait for any; the fields filled
  // just before prove that the form is there.
  for (const choice of await page.getByText('Non acconsento', { exact: true }).all()) {
    await choice.tap();
  }
}

test('sign up, sign out, sign in, start again, change the password, sign out', async ({ page }) => {
  const email = createAddress('Paola');
  await openProfile(page);
  await fillSignUp(page, email);
  await button(page, 'Crea profilo').tap();
  await expect(page.getByText('Benvenuto in Zelvaro')).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Paola' })).toBeVisible();

  await signOut(page);
  // The account was made with the address in mixed case, and must be found by the same address in
  // capitals.
  await signIn(page, email.toUpperCase());
  await expect(page.getByRole('heading', { name: 'Paola' })).toBeVisible();

  // A reload starts the app anew, and the shopper must still be signed in.
  await page.reload();
  await expect(page.getByRole('heading', { name: 'Paola' })).toBeVisible();

  await openPasswordPage(page);
  await fill(page, {
    'Vecchia password': 'Prova-1234',
    'Nuova password': 'Nuova-1234',
    'Conferma password': 'Nuova-1234',
  });
  await button(page, 'Salva').tap();
  await expect(page.getByText('La tua password è stata modificata')).toBeVisible();

  await signOut(page);
  // After the sign-out neither the screen nor the phone's storage may hold the name. The match
  // ignores case, since the address was typed in more than one way.
  await expect(page.locator('body')).not.toContainText(/paola/i);
  expect(await page.evaluate(() => JSON.stringify(localStorage))).not.toMatch(/paola/i);
  await page.reload();
  // signIn falls back on the password used at sign-up, which the change has replaced, so this
  // attempt must be refused.
  await signIn(page, email);
  await expect(page.getByText('Username o password errati')).toBeVisible();
});

test('whoever was signed out while the app was closed reads so, whatever opens it', async ({
  page,
}) => {
  await openProfile(page);
  await signIn(page, createAddress('giulia'));
  await expect(button(page, 'MODIFICA PROFILO')).toBeVisible();

  // A 401 for the profile plays the session that ended while the app was closed. The link then
  // opens the cart and not the profile tab, so the notice has to appear there too.
  await page.route('**/profile?*', route => route.fulfill({ status: 401, json: {} }));
  await page.goto('/?platform=ios&push=zelvaro://cart');
  await expect(page.getByText('Il tuo carrello è vuoto')).toBeVisible();
  const notice = page.getByText('Accedi di nuovo per ritrovare il tuo carrello');
  await expect(notice).toBeVisible();

  // Without this the profile would be refused again right after the new sign-in, and the notice
  // would have no reason to go.
  await page.unroute('**/profile?*');
  await button(page, 'Profilo').tap();
  await signIn(page, createAddress('giulia'));
  await expect(notice).toBeHidden();
});

const refusals: {
  when: string;
  /**
   * Starts on the open profile tab and ends with the tap that gets refused; the loop below waits
   * for the message.
   */
  act(page: Page): Promise<void>;
  message: string;
  /** What the shopper finds in the fields afterwards. */
  typed: Record<string, string>;
}[] = [
  {
    when: 'the password is wrong',
    act: page => signIn(page, 'luca@example.com', 'guess'),
    message: 'Username o password errati',
    typed: { 'E-mail o username': 'luca@example.com', Password: 'guess' },
  },
  {
    when: 'the password is too old',
    // The password itself is the usual one. The app answers with the page for a reset, whose field
    // is labelled EMAIL and must already hold the address from the sign-in.
    act: page => signIn(page, 'anna+1@example.com'),
    message: 'Per la tua sicurezza, reimposta la password',
    typed: { EMAIL: 'anna+1@example.com' },
  },
  {
    when: 'the shopper is too young',
    // The sign-in leads to a question for the date of birth, which has an Accedi button of its
    // own; last() takes the one that comes latest in the document.
    async act(page) {
      await signIn(page, 'marco+1@example.com');
      await field(page, 'Data di nascita').fill('2019-05-31');
      await button(page, 'Accedi').last().tap();
    },
    message: 'È necessario avere almeno 16 anni',
    typed: { 'Data di nascita': '2019-05-31' },
  },
  {
    when: 'the address has an account',
    // The phone number is typed as "+39 333 1234567" and expected back as "+393331234567": the
    // digits must survive the refusal, the spaces needn't.
    async act(page) {
      await fillSignUp(page, 'luca@example.com');
      // With Luca's own password it would be his sign-in.
      await fill(page, { Password: 'Altra-1234', 'Conferma password': 'Altra-1234' });
      await button(page, 'Crea profilo').tap();
    },
    message: 'Esiste già un account con questo indirizzo',
    typed: { 'E-mail': 'luca@example.com', Password: 'Altra-1234', Telefono: '+393331234567' },
  },
  {
    when: 'nobody has the address',
    async act(page) {
      await button(page, 'Password dimenticata').tap();
      await field(page, 'EMAIL').fill('nobody@example.com');
      await button(page, 'Invia').tap();
    },
    message: 'Indirizzo email non presente nel nostro database.',
    typed: { EMAIL: 'nobody@example.com' },
  },
];

for (const { when, act, message, typed } of refusals) {
  test(`nothing typed is lost when ${when}`, async ({ page }) => {
    await openProfile(page);
    await act(page);
    await expect(page.getByText(message).first()).toBeVisible();
    // Only the labels listed in the entry are compared, so a new entry should name the fields that
    // matter to it.
    for (const [label, value] of Object.entries(typed)) {
      await expect(field(page, label)).toHaveValue(value);
    }
  });
}

test.describe('on a tablet', () => {
  test.use({ viewport: { width: 1024, height: 768 } });

  test('a refused change marks its field, and the page goes with the shopper', async ({ page }) => {
    await openProfile(page);
    await signIn(page, 'luca@example.com');
    await openPasswordPage(page);
    await fill(page, {
      'Vecchia password': 'guess',
      'Nuova password': 'Nuova-1234',
      'Conferma password': 'Nuova-1234',
    });
    await button(page, 'Salva').tap();
    // An accessible description has to be tied to the field itself; the same words elsewhere on
    // the page wouldn't do.
    await expect(field(page, 'Vecchia password')).toHaveAccessibleDescription(
      'La vecchia password non è corretta',
    );
    await signOut(page);
    // The password page belongs to the shopper who opened it, so it must not stay on the wide
    // screen after the sign-out.
    await expect(field(page, 'Vecchia password')).toHaveCount(0);
  });
});
