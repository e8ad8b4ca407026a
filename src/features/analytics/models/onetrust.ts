import { context, pubsub, type Step } from '#framework';
import { platform } from '#platform';
import {
  type ConsentInteraction,
  getConsentOptions,
  OneTrustUtil,
  serviceError,
} from './OneTrustUtil';

type Callback = (error?: unknown) => void;

/** Starts the service for consents, once. */
export function middleware(options = getConsentOptions()): Step {
  return (context, next) => {
    context.onetrust ??= new OneTrustUtil(options);
    next();
  };
}

/** Asks the shopper about cookies: only when the service finds it necessary, unless `force` is set. */
export async function openOneTrustModalView(
  options: { force?: boolean } = {},
  callback: Callback = () => {},
) {
  try {
    const { force } = options;
    const isWanted = force || (await (await getService()).shouldShowBanner());
    if (isWanted) await (await getService()).showBannerUI();
  } catch (error) {
    pubsub.trigger('error', serviceError());
    return callback(error);
  }
  callback();
}

/**
 * Shows what the shopper can agree to, one by one, once the service has all its texts. Switches that
 * were never saved are forgotten. The analysts count each question to the service.
 */
export async function openPreferenceCenterPage() {
  context.onetrustConsentsTemp = {};
  try {
    await (await getService()).getBannerData();
    await context.onetrust!.readStatuses(() => context.onetrust!.getPluginInstance()!);
  } catch {
    return pubsub.trigger('error', serviceError());
  }
  context
    .onetrust!.getPluginInstance()
    ?.showPreferenceCenterUI()
    .catch(() => {});
}

/** The service may still be starting: the onboarding asks at once. */
async function getService() {
  middleware()(context, () => {});
  await context.onetrust!.started;
  const service = context.onetrust!.getPluginInstance();
  if (!service) throw new Error('OneTrust is not installed');
  return service;
}

/** Records a choice made on the app's own pages. Closing the banner leaves everything as it is. */
export function saveConsent(interaction: ConsentInteraction) {
  const { onetrustConsents, onetrustConsentsTemp } = context;
  if (interaction === 'PC_CONFIRM') Object.assign(onetrustConsents, onetrustConsentsTemp);
  if (interaction === 'BANNER_ALLOW_ALL' || interaction === 'PC_ALLOW_ALL') {
    for (const id of Object.keys(onetrustConsents)) onetrustConsents[id] = 1;
  }
  context.onetrustConsentsTemp = {};
  platform.consent?.saveConsents(onetrustConsents);
  document.dispatchEvent(new Event('change:C0004'));
}

/** Records one switch of the preference centre. It counts once the choice is saved. */
export function updateConsent(categoryId: string, isGranted: boolean) {
  context.onetrustConsentsTemp[categoryId] = isGranted ? 1 : 0;
}
