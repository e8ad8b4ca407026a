/*
 * Holds back the start of the app until a new shopper is through the slides; with 'app:init' set,
 * the start goes on at once.
 */
import type { Context, Next } from '#framework';
import { createLayer } from '#shell';
import { loadSlides } from '../models/loadSlides';
import type { OnboardingSlides } from '../models/OnboardingSlides';
import { OnboardingPage } from '../views/OnboardingPage';

declare module '../../../shell/collections' {
  interface Collections {
    onboarding?: OnboardingSlides;
  }
}

/** Lets a new shopper pass the slides, once, before anything else. */
export async function onboarding({ collections, settings }: Context, next: Next) {
  if (settings.get('app:init')) return next();
  // Resolves on a failed request too, or after 2000 ms, so a slow service can't block the start.
  collections.onboarding = await loadSlides();
  OnboardingPage.present(createLayer('onboarding-layer'), next);
}
