/*
 * Follows one banner through its life in a real page: a first text, a second that must not replace
 * it, an alert that does, and the click that empties it.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { context, pubsub, ViewStack } from '#framework';
import { showInfoBanner } from './infoBanner';

afterEach(() => {
  vi.useRealTimers();
});

test('a text gives way to an alert alone, and runs no script', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] }); // it goes by itself after a while
  // `showInfoBanner` reuses the view kept in the context. Dropping it makes the next call build
  // one and append it to the new view stack.
  delete context.InfoBanner;
  context.viewstack = new ViewStack();
  const field = document.createElement('div');
  document.body.replaceChildren(context.viewstack.el, field);
  // Waiting here ensures that the banner exists and shows "Uno" before the next request competes
  // with it.
  await showInfoBanner({ text: 'Uno', type: 'info' });
  showInfoBanner({ text: 'Due', type: 'other' });
  await expect.element(page.getByText('Uno')).toBeVisible();
  // The class must turn the text into a button, while the handler and the image must be gone.
  const text = '<u class="js-link-click" onclick="alert()">Tre</u><img src=x>';
  showInfoBanner({ text, type: 'alert', source: field });
  await expect.element(page.getByRole('button', { name: 'Tre' })).toBeVisible();
  const banner = context.InfoBanner!;
  expect(banner.el.textContent).not.toContain('Uno');
  expect(banner.el.querySelector('img, [onclick]')).toBeNull();
  expect([banner.serves(document.body), banner.serves(banner.el)]).toEqual([true, false]);

  const onCorrect = vi.fn();
  pubsub.once('suggestion-component:linkClick', onCorrect);
  await page.getByRole('button', { name: 'Tre' }).click();
  expect(onCorrect).toHaveBeenCalledOnce();
  expect(banner.el.textContent).toBe('');
});
