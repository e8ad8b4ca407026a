import type { Context, Next } from '../../framework';
import { createLayer } from '../../shell';
import { OnboardingSlides } from '../models/OnboardingSlides';
import { OnboardingPage } from '../views/OnboardingPage';

declare module '../../shell/collections' {
  interface Collections {
    onboarding?: OnboardingSlides;
  }
}

/** How long a new shopper waits for the retailer's own words, in ms. */
const PATIENCE = 2000;

/** Lets a new shopper pass the slides, once, before anything else. */
export async function onboarding({ collections, settings }: Context, next: Next) {
  if (settings.get('app:init')) return next();
  collections.onboarding ??= new OnboardingSlides();
  await fetchTexts(collections.onboarding);
  OnboardingPage.present(createLayer('onboarding-layer'), next);
}

/** Ends with an answer, a failure or after a while: then the built-in texts stand. */
function fetchTexts(texts: OnboardingSlides) {
  return new Promise<void>(resolve => {
    const end = () => resolve();
    setTimeout(end, PATIENCE);
    texts.fetch({ network: 'onboarding', success: end, error: end });
  });
}
