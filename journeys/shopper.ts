import type { Page } from './test.ts';

/** One that the shopper can see: the pages below the top one keep theirs. */
export const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).filter({ visible: true });

/** The page on top is the last. */
export const field = (page: Page, label: string) => page.getByLabel(label, { exact: true }).last();

/** How many pieces the tab bar counts in the cart. */
export const badge = (page: Page) => page.locator('.js-tab-bar-toolbar-cart-count');

/** Of a shopper whom no other test knows, nor an earlier try of the same. */
export const createAddress = (name: string) => `${name}+${crypto.randomUUID()}@example.com`;

/** Stands where a tax code is asked for: a VAT number that nobody else has, nor an earlier try. */
export function createTaxCode() {
  const digits = Array.from({ length: 10 }, () => Math.floor(Math.random() * 10));
  const sum = digits.reduce((total, digit, index) => {
    const value = index % 2 === 0 ? digit : digit * 2;
    return total + (value > 9 ? value - 9 : value);
  }, 0);
  return digits.join('') + ((10 - (sum % 10)) % 10);
}

/** Signs in on the profile tab. */
export async function signIn(page: Page, username: string) {
  await page.goto('/?platform=ios#user');
  await button(page, 'ACCEDI').tap();
  await sendSignIn(page, username);
}

/** Wherever the app asks for it. All accounts of the demo shop have the same password. */
export async function sendSignIn(page: Page, username: string) {
  await field(page, 'E-mail o username').fill(username);
  await field(page, 'Password').fill('Prova-1234');
  await button(page, 'Accedi').last().tap();
}

export async function openProduct(page: Page, code: string) {
  await page.goto('about:blank'); // else the last product's button is still there to tap
  await page.goto(`/?platform=ios#product/${code}`);
}

/** Touches the screen as a finger does that moves and lifts. */
export async function putFinger(page: Page, x: number, y: number) {
  await page.evaluate(showFrames); // a finger meets what can be seen, which may lag behind the page
  const devtools = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: object[]) =>
    devtools.send('Input.dispatchTouchEvent', { type, touchPoints: touchPoints as never });
  await touch('touchStart', { x, y });
  return {
    async move(to: number) {
      for (let step = 1; step <= 10; step += 1) {
        await touch('touchMove', { x: x + ((to - x) * step) / 10, y });
      }
    },
    lift: () => touch('touchEnd'),
  };
}

/** Waits until the last changes are on the screen. */
const showFrames = () =>
  new Promise(resolve => requestAnimationFrame(() => requestAnimationFrame(resolve)));
