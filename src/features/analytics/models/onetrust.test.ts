/*
 * Checks how consents are read when the service starts, how a choice is saved, and what the
 * shopper hears when there is no service. A fake service lists three categories but fails when
 * asked about C0002. The consents live in the shared context, so beforeEach puts them back along
 * with the platform and the configuration.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { context, pubsub } from '#framework';
import { recordPlatform } from '#platform';
import { loadConfiguration } from '#shell';
import { middleware, openOneTrustModalView, saveConsent, updateConsent } from './onetrust';

const groups = ['C0001', 'C0002', 'C0004'].map(CustomGroupId => ({ CustomGroupId }));
/**
 * C0002 is missing on purpose: asking for it throws, and the first test expects -1 for it.
 */
const chosen: Record<string, number> = { C0001: 1, C0004: 1 };

const service = {
  startSDK: async () => {},
  shouldShowBanner: async () => true,
  showBannerUI: vi.fn(async () => {}),
  getPreferenceCenterData: async () => ({ Groups: groups }),
  getConsentStatusForCategory: async (id: string) => {
    if (id in chosen) return chosen[id];
    throw new Error('Unknown');
  },
  observeChanges() {},
  saveConsents: vi.fn(),
} as never as NonNullable<typeof import('#platform').platform.consent>;

beforeEach(() => {
  loadConfiguration();
  recordPlatform({ consent: service });
  context.onetrustConsents = { C0001: 1, C0002: 0, C0004: 0 };
  context.onetrustConsentsTemp = {};
  // The middleware keeps an instance it finds, so without this a later test would get the one
  // already started.
  delete context.onetrust;
});

test('what the service knows holds, and what it can not tell is no consent', async () => {
  const onChange = vi.fn();
  // Listens before the start, because the change is announced while the statuses are read.
  document.addEventListener('change:C0004', onChange, { once: true });
  middleware()(context, () => {});
  await context.onetrust!.started;
  expect(context.onetrustConsents).toEqual({ C0001: 1, C0002: -1, C0004: 1 });
  expect(onChange).toHaveBeenCalled();
});

test.each([
  ['BANNER_CLOSE', { C0001: 1, C0002: 0, C0004: 0 }],
  ['PC_CONFIRM', { C0001: 1, C0002: 0, C0004: 1 }],
  ['PC_ALLOW_ALL', { C0001: 1, C0002: 1, C0004: 1 }],
  ['BANNER_ALLOW_ALL', { C0001: 1, C0002: 1, C0004: 1 }],
] as const)('after "%s" the consents are %j, also at the next start', (interaction, expected) => {
  // The switch is only pending until saveConsent. Closing the banner drops it, so C0004 stays 0;
  // confirming copies it, so C0004 becomes 1.
  updateConsent('C0004', true);
  saveConsent(interaction);
  expect(context.onetrustConsents).toEqual(expected);
  expect(service.saveConsents).toHaveBeenLastCalledWith(expected);
  expect(context.onetrustConsentsTemp).toEqual({});
});

test('without the service the shopper is told that nothing can be chosen', async () => {
  vi.useFakeTimers();
  recordPlatform({});
  const onError = vi.fn();
  pubsub.once('error', onError);
  const onScriptError = vi.spyOn(window, 'reportError').mockImplementation(() => {});
  // Not awaited yet: the answer comes only after the fake clock has moved on. The callback's error
  // becomes the value of the promise.
  const answer = new Promise(resolve => openOneTrustModalView({ force: true }, resolve));
  await vi.advanceTimersByTimeAsync(11_000);
  vi.useRealTimers();
  expect(await answer).toBeInstanceOf(Error);
  expect(onError).toHaveBeenCalledWith('Errore del server OT. Riprova più tardi.');
  expect(String(onScriptError.mock.calls[0])).toContain('OneTrust is not installed');
});
