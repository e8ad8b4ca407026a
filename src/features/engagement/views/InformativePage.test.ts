/*
 * Checks the information page in a real browser with a faked clock: the touches that lead to other
 * environments, the way back from them, and the chat row outside its hours. The page lives on a
 * stack of its own, while the dialog of environments lands on `context.viewstack`, whose size the
 * first test counts. Mocks take the place of the confirm and alert dialogs, and the second test
 * answers one by calling the callback it was given.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { type Context, context, pubsub, State, ViewStack } from '#framework';
import { recordPlatform } from '#platform';
import { Configuration, loadConfiguration } from '#shell';
import { InformativePage } from './InformativePage';

const confirm = vi.fn();
const alert = vi.fn();
const logout = vi.fn();
let configuration: Configuration;

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'] });
  // An hour before the chat opens in the last test.
  vi.setSystemTime('2027-03-10T11:00:00');
  vi.clearAllMocks();
  localStorage.clear();
  loadConfiguration();
  configuration = new Configuration({ chatEnabled: true });
  Object.assign(context, {
    auth: { logout },
    app: { version: '4.1.0', build: '' },
    configuration,
    dialogs: { confirm, alert },
    viewstack: new ViewStack(),
  } as unknown as Context);
});

afterEach(() => {
  context.viewstack.destroy();
  pubsub.off();
  vi.useRealTimers();
});

async function open() {
  const viewstack = new ViewStack();
  document.body.replaceChildren(viewstack.el, context.viewstack.el);
  viewstack.pushView(new InformativePage({ state: new State({ viewstack }), animated: false }));
  await expect.element(page.getByText('v. 4.1.0')).toBeVisible();
}

/** Each number is the time before a touch, in ms. */
function touchVersion(...pauses: number[]) {
  const version = page.getByText('v. 4.1.0').element();
  for (const pause of pauses) {
    vi.advanceTimersByTime(pause);
    version.dispatchEvent(new PointerEvent('pointerdown'));
  }
}

test('only four quick touches on the version let a tester choose other servers', async () => {
  await open();
  // Three touches are one too few. In the next series the gap of 500 ms ends the count at two, and
  // the three touches from there on fall short again.
  touchVersion(0, 499, 499);
  vi.advanceTimersByTime(500);
  touchVersion(0, 400, 500, 400, 400);
  vi.advanceTimersByTime(500);
  expect(context.viewstack.size()).toBe(0);

  // The fourth touch comes at 300 ms and leaves the timer that the third set at 200 running. It
  // fires at 700, within the 800 that pass in total, and six touches open a single dialog.
  touchVersion(0, 100, 100, 100, 100, 100);
  vi.advanceTimersByTime(300);
  expect(context.viewstack.size()).toBe(1);
});

test('whoever uses other servers sees which, and can leave them', async () => {
  // Set before `open`, because the page asks for the environment while it renders.
  localStorage.setItem('app:env', 'quality-2');
  await open();
  await page.getByRole('button', { name: 'Env. quality-2' }).click();
  expect(confirm.mock.lastCall![0]).toBe(
    "Sei sicuro di voler disattivare l'ambiente di: Quality-2",
  );

  // Keeps the restart from loading the test page anew.
  const restart = vi.fn((event: NavigateEvent) => event.preventDefault());
  navigation.addEventListener('navigate', restart, { once: true });
  confirm.mock.lastCall![1](2);
  await vi.waitFor(() => expect(restart).toHaveBeenCalledOnce());
  expect(logout).toHaveBeenCalledOnce();
  expect(localStorage).toHaveLength(0);
});

test('outside its hours the chat says when it opens, and it can be closed for good', async () => {
  recordPlatform({});
  configuration.set({ chatTimeStart: '12:00', chatOfflineMessage: 'Torna alle 12' });
  await open();
  const row = page.getByRole('button', { name: 'Supporto via chat' });
  await row.click();
  expect(alert.mock.lastCall!.filter(part => typeof part === 'string')).toEqual([
    'Torna alle 12',
    'Supporto online al momento non disponibile',
    'Chiudi',
  ]);
  // The page listens to this object and draws itself again, without the row.
  configuration.set({ chatEnabled: false });
  await expect.element(row).not.toBeInTheDocument();
});
