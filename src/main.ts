/*
 * Starts the app in order: configuration, request timeout and texts first, then the chain of boot
 * steps on a new `Page`, and last the global handlers. The loader calls `start` once the platform,
 * the code and the credentials are there.
 */
import { ajax, optional, Page, REQUEST_TIME, setLocale, setTranslations } from '#framework';
import { platform } from '#platform';
import { loadConfiguration, Performance } from '#shell';
import texts from '../locales/it_IT/default.json';
import errors from '../locales/it_IT/errors.json';
import { listBootSteps, requireServices } from './boot/bootChain';
import { handleOpenURL } from './boot/links';
import { reportScriptError } from './boot/reportScriptError';
import { registerRoutes } from './boot/routes';
import { compareVersions } from './boot/version';

/** Called by the loader page as soon as the device is ready. */
export function start() {
  Performance.measure('boot');
  loadConfiguration();
  ajax.setup({ timeout: REQUEST_TIME });
  setTranslations({ default: { it_IT: texts }, errors: { it_IT: errors } });
  setLocale('it_IT');

  const page = new Page();
  for (const step of optional(...listBootSteps())) page.use(step);
  page.use(requireServices);
  registerRoutes(page);
  page.start();
  window.addEventListener('error', reportScriptError);
  // Replaces the loader's parking function; the loader sends a parked link here shortly after
  // `start` returns.
  window.handleOpenURL = handleOpenURL;
  window.compareVersions = compareVersions;
  // A tap on a push message may have started the app.
  platform.push?.getDeepLink().then(
    link => link && handleOpenURL(link),
    () => {},
  );
}
