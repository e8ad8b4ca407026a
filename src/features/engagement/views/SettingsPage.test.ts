/*
 * Turns the fingerprint switch on where no fingerprint service is available, and expects one
 * error, a switch that has gone back and a stored false.
 */
import { expect, test, vi } from 'vitest';
import { type Context, context, pubsub, Settings, State, ViewStack } from '#framework';
import { Fingerprint } from '#shell';
import { SettingsPage } from './SettingsPage';

test('unlocking by fingerprint stays off on a phone that lacks it', () => {
  const onError = vi.fn();
  pubsub.on('error', onError);
  const settings = new Settings();
  // Has to come before the page is built, because its switches read context.settings as they are
  // created.
  Object.assign(context, { settings, fingerprint: new Fingerprint() } as Partial<Context>);
  const page = new SettingsPage({ state: new State({ viewstack: new ViewStack() }) });
  page.fingerPrintSwitch.selectButton('activated');
  expect(onError).toHaveBeenCalledExactlyOnceWith(
    'Il Touch ID su questo dispositivo non è disponibile o non è configurato',
  );
  expect(page.fingerPrintSwitch.getValue()).toBe('deactivated');
  expect(settings.get('fingerprint:enabled')).toBe(false);
});
