import { __, context, device, env, pubsub } from '#framework';
import { type ConsentProfile, type ConsentService, platform } from '#platform';
import { report } from '#shell';
import { digest } from '../../account/models/digests';
import { categories } from './consents';
import { waitForService } from './waitForService';

declare module '../../../framework/context' {
  interface Context {
    onetrust?: OneTrustUtil;
    /** The switches of the preference centre that are not saved yet. */
    onetrustConsentsTemp: Record<string, number>;
  }
}

declare module '../../../framework/pubsub' {
  interface AppEvents {
    'ot-init:success': [];
    'ot-init:error': [error: unknown];
  }
}

interface OneTrustOptions {
  /** Where the service keeps its texts. */
  storageLocation: string;
  /** The numbers by which it knows the app. */
  domainOptions: { android: string; ios: string };
  languageCode: string;
  params: ConsentProfile;
}

/** What the service reports of a category. */
type ConsentChange = Event & { categoryId: string; consentStatus: number };

/** The service's own codes for what was tapped, on Android and on an iPhone. */
const interactions = {
  BANNER_ALLOW_ALL: ['Banner - Allow All', '1'],
  BANNER_REJECT_ALL: ['Banner - Reject All', '2'],
  BANNER_CLOSE: ['Banner - Close', '3'],
  PC_ALLOW_ALL: ['Preference Center - Allow All', '4'],
  PC_REJECT_ALL: ['Preference Center - Reject All', '5'],
  PC_CONFIRM: ['Preference Center - Confirm', '6'],
  PC_CLOSE: ['Preference Center - Close', '7'],
  VENDOR_LIST_CONFIRM: ['VendorList - Confirm', '8'],
} as const;

export type ConsentInteraction = keyof typeof interactions;

export const serviceError = () => __('Errore del server OT. Riprova più tardi.');

/** Starts the service for consents, and keeps what the shopper has agreed to up to date. */
export class OneTrustUtil {
  static isAndroid: boolean;
  static OTConsentInteractionType: Record<ConsentInteraction, string>;

  /** Ends once the service has started, or can't. */
  readonly started: Promise<unknown>;
  private plugin?: ConsentService;

  constructor(readonly options: OneTrustOptions) {
    OneTrustUtil.isAndroid = device.isAndroid();
    OneTrustUtil.OTConsentInteractionType = Object.fromEntries(
      Object.entries(interactions).map(([name, [android, ios]]) => [
        name,
        OneTrustUtil.isAndroid ? android : ios,
      ]),
    ) as Record<ConsentInteraction, string>;
    pubsub.on('ot-init:success', reportAccess);
    pubsub.on('ot-init:error', failure => reportError(failure));
    this.started = this.init();
  }

  /** Agreed name. */
  isReady() {
    return Boolean(platform.consent);
  }

  /** Every access counts as a view of the banner. */
  getPluginInstance() {
    reportAccess();
    return this.plugin;
  }

  private async init() {
    const service = await waitForService(() => platform.consent);
    if (!service) {
      return pubsub.trigger('ot-init:error', new Error('OneTrust is not installed'));
    }
    this.plugin = service;
    this.initCategoryListeners();
    try {
      await this.start(service);
    } catch (error) {
      return pubsub.trigger('ot-init:error', error);
    }
    pubsub.trigger('ot-init:success');
    try {
      await this.readStatuses();
      pubsub.trigger('ot-init:success');
    } catch {
      pubsub.trigger('error', serviceError());
    }
  }

  /** On an iPhone the onboarding asks, after the phone's own question about tracking. */
  private async start(service: ConsentService) {
    const { domainOptions, languageCode, params, storageLocation } = this.options;
    const domain = OneTrustUtil.isAndroid ? domainOptions.android : domainOptions.ios;
    await service.startSDK(storageLocation, domain, languageCode, params);
    if ((await service.shouldShowBanner()) && !device.isIos()) service.showBannerUI();
  }

  initCategoryListeners() {
    for (const id of categories) {
      document.addEventListener(id, event => this.updateCategoryStatus(event as ConsentChange));
      this.plugin?.observeChanges(id);
    }
  }

  updateCategoryStatus({ categoryId, consentStatus }: ConsentChange) {
    context.onetrustConsents[categoryId] = consentStatus;
    if (categoryId === 'C0004') document.dispatchEvent(new Event('change:C0004'));
  }

  /** Asks for each group of consents how it stands. One that can't be read counts as unknown. */
  async readStatuses(getService = () => this.plugin!) {
    const groupData = await getService().getPreferenceCenterData();
    const before = context.onetrustConsents.C0004;
    const groupConsent = await Promise.all(
      groupData.Groups.map(async ({ CustomGroupId }) => {
        const status = getService().getConsentStatusForCategory(CustomGroupId);
        const consentStatus = await status.catch(() => -1);
        context.onetrustConsents[CustomGroupId] = consentStatus;
        return { customGroupId: CustomGroupId, consentStatus };
      }),
    );
    if (context.onetrustConsents.C0004 !== before) {
      document.dispatchEvent(new Event('change:C0004'));
    }
    return { groupData, groupConsent };
  }

  /** Calls any operation of the service. Agreed name. */
  run(name: keyof ConsentService, ...args: unknown[]) {
    const operation = this.plugin?.[name] as ((...args: unknown[]) => unknown) | undefined;
    return operation?.apply(this.plugin, args);
  }
}

function reportAccess() {
  report('cookieBanner', { action: 'view-cookie-banner' });
}

/**
 * A profile of consents may only be shared between devices under the shopper's own name: under a
 * common one a stranger's choice would replace it.
 */
export function getConsentOptions(): OneTrustOptions {
  const { user } = context;
  return {
    storageLocation: env.ONETRUST_DOMAIN_URL,
    domainOptions: { android: env.ONETRUST_DOMAIN_ANDROID, ios: env.ONETRUST_DOMAIN_IOS },
    languageCode: 'it',
    params: {
      countryCode: 'IT',
      syncParams: {
        identifier: user ? digest(user.get('uid')) : '',
        syncProfileAuth: env.ONETRUST_SYNC_PROFILE_AUTH,
        syncProfile: user ? env.ONETRUST_SYNC_PROFILE : 'false',
        tenantId: env.ONETRUST_TENANT_ID,
      },
    },
  };
}
