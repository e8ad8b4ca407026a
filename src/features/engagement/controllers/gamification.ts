import { type Context, context, type PageViewOptions } from '#framework';
import { loadCode, openPage } from '#shell';
import { PromoscannerPage } from '../views/PromoscannerPage';
import { checkPlayer, openPromotionsPage } from './loyaltyClub';
import { playPromoscanner, playShake } from './playGames';

type Callback = () => void;

export const openShakePage = operation(async options => {
  if (!(await checkPlayer())) return;
  const code = await loadCode(() => import('../views/ShakePage')); // the physics weigh 25 kB
  if (code) openPage(place => new code.ShakePage({ ...place, ...options }));
});

export const openPromoscannerPage = operation(async options => {
  if (await checkPlayer()) openPage(place => new PromoscannerPage({ ...place, ...options }));
});

/** Scans at once. */
export const openPlayPromoscanner = operation(async () => {
  if (await checkPlayer()) await playPromoscanner();
});

/** The games of the loyalty club, also for the device around the page. */
export const GamificationController = {
  openShakePage,
  shakePageMiddleware: openShakePage,
  openPromoscannerPage,
  openPlayPromoscanner,
  playPromoscanner: operation(playPromoscanner),
  playShake: operation(playShake),
  openPromotionsPage,
};

window.GamificationController = GamificationController;

/**
 * Takes options and a callback, both of which may be left out. As a step of a route it gets the
 * app's context, which has no options for a page.
 */
function operation(work: (options: PageViewOptions) => Promise<void>) {
  return async (first?: PageViewOptions | Context | Callback, second?: Callback) => {
    const isOptions = typeof first === 'object' && first !== context;
    const callback = typeof first === 'function' ? first : second;
    await work(isOptions ? (first as PageViewOptions) : {});
    callback?.();
  };
}
