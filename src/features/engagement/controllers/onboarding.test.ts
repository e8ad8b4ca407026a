/*
 * Checks both ways through onboarding: with 'app:init' set, next runs at once and no page is
 * drawn; without it, the slides must be passed first. The walk uses the real page in the document
 * and replaces only the fetch of the texts. Since loadSlides keeps its promise for the life of the
 * module, the fetch must be mocked before the first call that gets that far; the first test
 * returns earlier and leaves it untouched.
 */
import { expect, test, vi } from 'vitest';
import { Cache, type Context, context, pubsub, Settings, WithEvents } from '#framework';
import { recordPlatform } from '#platform';
import { loadConfiguration } from '#shell';
import { OnboardingSlides } from '../models/OnboardingSlides';
import { onboarding } from './onboarding';

function beginStart() {
  loadConfiguration();
  recordPlatform({});
  const auth = Object.assign(new WithEvents(), {
    isLoggedIn: () => false,
    shouldRefreshToken: () => false,
  });
  const services = { auth, cache: new Cache(), settings: new Settings(), collections: {} };
  Object.assign(context, services as unknown as Context);
  // Has to follow the assignment, so that the flag is removed from the settings that the context
  // now holds.
  context.settings.remove('app:init');
}

test('who knows the app goes on at once', async () => {
  beginStart();
  context.settings.set('app:init', true);
  const next = vi.fn();
  onboarding(context, next);
  expect(next).toHaveBeenCalled();
  expect(document.querySelector('.onboarding-page')).toBeNull();
});

test('a new shopper passes the slides, in the words of the server where it has any', async () => {
  beginStart();
  // The mock sits on the prototype because loadSlides creates the collection itself. Calling
  // success at once spares the test its wait of 2000 ms.
  vi.spyOn(OnboardingSlides.prototype, 'fetch').mockImplementation(function (
    this: OnboardingSlides,
    options?: { success?: (...answer: unknown[]) => void },
  ) {
    // Page 2 brings a subtitle, which must appear beside 'Privacy Policy', words that this answer
    // doesn't contain.
    this.reset([{ page: '2', title: '', subtitle: 'I tuoi dati sono tuoi.' }, { page: '4' }]);
    options?.success?.();
    return undefined as never;
  });
  const pages: number[] = [];
  pubsub.on('analytics', (payload, name) => {
    if (name === 'onboarding_page') pages.push((payload as { pageNumber: number }).pageNumber);
  });
  const next = vi.fn();
  onboarding(context, next);

  const find = (selector: string) => document.querySelector<HTMLElement>(selector)!;
  // onboarding isn't awaited here, so the page turns up only after the promise of the slides has
  // resolved.
  await vi.waitFor(() => expect(find('.onboarding-page .next')).not.toBeNull());
  const slides = [...document.querySelectorAll('.onboarding-page .swiper-slide')];
  expect(slides[1]!.textContent).toContain('Privacy Policy');
  expect(slides[1]!.textContent).toContain('I tuoi dati sono tuoi.');
  // Three clicks lead from slide 1 to slide 4. Waiting for the class of each slide keeps a click
  // from coming before the last one has taken effect.
  for (const name of ['privacy', 'services', 'services2']) {
    find('.onboarding-page .next').click();
    await vi.waitFor(() => expect(find(`.onboarding-page.${name}`)).not.toBeNull());
  }
  expect(pages).toEqual([1, 2, 3, 4]);
  expect(next).not.toHaveBeenCalled();

  find('.onboarding-page .skip').click();
  expect(next).toHaveBeenCalled();
  expect(
    ['app:init', 'geo:enabled', 'privacy:consentGranted'].map(key => context.settings.get(key)),
  ).toEqual([true, true, true]);
  await vi.waitFor(() => expect(find('.onboarding-page')).toBeNull());
});
