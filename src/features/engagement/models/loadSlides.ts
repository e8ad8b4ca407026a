import { OnboardingSlides } from './OnboardingSlides';

/** How long a new shopper waits for the retailer's own words, in ms. */
const PATIENCE = 2000;

let loading: Promise<OnboardingSlides> | undefined;

/**
 * Asks once for the retailer's words, as soon as they may be needed. Ends with an answer, a failure or
 * after a while: then the built-in texts stand.
 */
export function loadSlides() {
  loading ??= new Promise(resolve => {
    const slides = new OnboardingSlides();
    const end = () => resolve(slides);
    setTimeout(end, PATIENCE);
    slides.fetch({ network: 'onboarding', success: end, error: end });
  });
  return loading;
}
