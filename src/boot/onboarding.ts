import type { Context, Next } from '#framework';
import { loadFeature } from './loadFeature';

const isNewShopper = ({ settings }: Context) => !settings.get('app:init');

/** What a new shopper sees first comes while the start goes on: words, code and pictures at once. */
export function prepareSlides(context: Context, next: Next) {
  next();
  if (!isNewShopper(context)) return;
  import('../features/engagement/models/loadSlides').then(
    ({ loadSlides }) => loadSlides(),
    () => {},
  );
  loadFeature('engagement').catch(() => {}); // the next step tries again
  for (const name of ['background', 'logo', 'onboarding-1-item']) {
    const link = document.createElement('link');
    Object.assign(link, { rel: 'preload', as: 'image', href: `assets/img/onboarding/${name}.svg` });
    document.head.append(link);
  }
}

/** The slides come with the first start, whatever link has begun it. */
export async function passSlides(context: Context, next: Next) {
  const code = isNewShopper(context) && (await loadFeature('engagement').catch(() => {})); // or at the next start
  if (code) code.onboarding(context, next);
  else next();
}
