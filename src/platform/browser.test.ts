/*
 * Checks which device the page's address installs, and when a shrunken viewport counts as a soft
 * keyboard.
 */
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { installPlatform, platform } from '.';
import { createKeyboard } from './keyboard';

test('the address chooses the device, and Escape is its back key without a step in the history', async () => {
  // Has to come first: an installation adds its services to the one shared `platform`, which is
  // empty only until then.
  installPlatform('?platform=none');
  expect(platform).toEqual({});

  installPlatform('?platform=android');
  expect(platform.device).toMatchObject({ platform: 'Android' });

  const onBackButton = vi.fn();
  document.addEventListener('backbutton', onBackButton);
  await userEvent.keyboard('{Escape}');
  await userEvent.keyboard('{Escape}');
  await vi.waitFor(() => expect(onBackButton).toHaveBeenCalledTimes(2));
});

test('the soft keyboard is what covers the window, and not a toolbar of the browser', () => {
  const viewport = Object.assign(new EventTarget(), { height: innerHeight, scale: 1 });
  vi.stubGlobal('visualViewport', viewport);
  const keyboard = createKeyboard();
  const heights: unknown[] = [];
  keyboard.on('didShow', ({ keyboardHeight }) => heights.push(keyboardHeight));
  keyboard.on('didHide', () => heights.push('hidden'));

  // 56 covered pixels are too few for a keyboard, so the first step reports nothing; 300 and 340
  // are each reported, and the return to 56 counts as hiding it.
  for (const covered of [56, 300, 340, 56]) {
    viewport.height = innerHeight - covered;
    viewport.dispatchEvent(new Event('resize'));
  }
  expect(heights).toEqual([300, 340, 'hidden']);
  vi.unstubAllGlobals();
});
