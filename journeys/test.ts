import { test as base } from '@playwright/test';

export * from '@playwright/test';

/** How long somebody looks at what they have brought up, in ms. The app ignores a hastier second tap. */
const READING_TIME = 550;

/** They bring something to look at. What is typed key by key brings suggestions. */
const revealing = ['tap', 'click', 'dblclick', 'check', 'uncheck', 'pressSequentially'];
const entries = ['fill', 'press', 'selectOption'];

type Actions = Record<string, (...options: unknown[]) => Promise<unknown>>;

let lastStep = 0;
let isPaced = false;

/**
 * The test of every journey: its shopper looks at what a tap has brought before doing anything else,
 * on quick machines too. What must be quicker is one action, `dblclick` for instance.
 *
 * CPU_SLOWDOWN=4 makes the phone four times slower.
 */
export const test = base.extend({
  async page({ page }, use) {
    if (!isPaced) {
      pace(page.locator('*'), [...revealing, ...entries]);
      pace(page.touchscreen, ['tap']);
      isPaced = true;
    }
    const devtools = await page.context().newCDPSession(page);
    const rate = Number(process.env.CPU_SLOWDOWN ?? 1);
    await devtools.send('Emulation.setCPUThrottlingRate', { rate });
    await use(page);
  },
});

/** Lets these actions wait, for all objects of the same class. */
function pace(hand: object, names: string[]) {
  const actions: Actions = Object.getPrototypeOf(hand);
  for (const name of names) {
    const act = actions[name]!;
    // An error still points to the journey: no function of this file is under way by then.
    actions[name] = function (...options) {
      return readScreen()
        .then(act.bind(this, ...options))
        .finally(() => {
          if (revealing.includes(name)) lastStep = Date.now();
        });
    };
  }
}

function readScreen() {
  const timeLeft = lastStep + READING_TIME - Date.now();
  return new Promise(resolve => setTimeout(resolve, timeLeft));
}
