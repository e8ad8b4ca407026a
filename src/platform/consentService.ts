import { storage } from './storage';

export interface ConsentGroup {
  /** Such as "C0004". */
  CustomGroupId: string;
  GroupId: string;
  /** "active" or "inactive" where the shopper has a choice. */
  Status: string;
  GroupName: string;
  GroupDescription: string;
}

export interface PreferenceCenterData {
  Groups: ConsentGroup[];
  MainText: string;
  MainInfoText: string;
  AboutText: string;
  AlwaysActiveText: string;
  PreferenceCenterConfirmText: string;
  ConfirmText: string;
}

export interface BannerData {
  AlertNoticeText: string;
  BannerLinkText: string;
  AlertMoreInfoText: string;
  AlertAllowCookiesText: string;
  /** The address of a picture. */
  OptanonLogo: string;
}

/** 1 is granted, 0 refused, -1 unknown. */
export type Consents = Record<string, number>;

export interface ConsentProfile {
  countryCode: string;
  syncParams: {
    identifier: string;
    syncProfileAuth: string;
    syncProfile: string;
    tenantId: string;
  };
}

/** Asks what may be done with the shopper's data, and keeps the answer. */
export interface ConsentService {
  startSDK(host: string, domain: string, language: string, profile: ConsentProfile): Promise<void>;
  shouldShowBanner(): Promise<boolean>;
  showBannerUI(): Promise<void>;
  showPreferenceCenterUI(): Promise<void>;
  getBannerData(): Promise<BannerData>;
  getPreferenceCenterData(): Promise<PreferenceCenterData>;
  getConsentStatusForCategory(id: string): Promise<number>;
  /** From now on the document hears of each change, in an event named like the category. */
  observeChanges(id: string): void;
  /** Keeps what was chosen on the app's own pages. */
  saveConsents(consents: Consents): void;
}

/** The pages of the service that stands in for it in a browser: the app's own. */
export const consentPages: {
  showBanner?(): Promise<void>;
  showPreferenceCenter?(): Promise<void>;
} = {};

const storageKey = 'demo:consent';

/** Nobody is asked twice: the choice outlives the run. */
export function createConsentService(): ConsentService {
  const loadTexts = () => import('./consentTexts');
  return {
    startSDK: async () => {},
    shouldShowBanner: async () => storage.get(storageKey) === null,
    showBannerUI: async () => consentPages.showBanner?.(),
    showPreferenceCenterUI: async () => consentPages.showPreferenceCenter?.(),
    getBannerData: async () => (await loadTexts()).bannerData,
    getPreferenceCenterData: async () => (await loadTexts()).preferenceCenterData,
    getConsentStatusForCategory: async id => {
      const chosen: Consents = JSON.parse(storage.get(storageKey) ?? '{}');
      return chosen[id] ?? (id === 'C0001' ? 1 : 0);
    },
    observeChanges() {},
    saveConsents: consents => storage.set(storageKey, JSON.stringify(consents)),
  };
}
