export { type ARPlugin, ARReporter, type DownloadReport, type TrackingReport } from './ARPlugin';
export type { AnalyticsTracker, Hit } from './analyticsTracker';
export type { AppAnalytics, EventParameters } from './appAnalytics';
export type { AppleAccount, AppleFailure } from './appleSignIn';
export type { AppRating } from './appRating';
export { installPlatform } from './browser';
export { chooseFile } from './chooseFile';
export {
  type BannerData,
  type ConsentGroup,
  type ConsentProfile,
  type ConsentService,
  consentPages,
  type PreferenceCenterData,
} from './consentService';
export { credentialStore } from './credentialStore';
export { readUserAgent } from './device';
export { browserDialogs, type Dialogs } from './dialogs';
export type { FacebookFailure, FacebookStatus } from './facebookSignIn';
export type { Geofencing } from './geofencing';
export type { GoogleAccount } from './googleSignIn';
export type { HttpClient } from './httpClient';
export { type BrowserPage, openWithInAppBrowser } from './inAppBrowser';
export type { IncomingLink } from './incomingLinks';
export type { KeyboardChange } from './keyboard';
export type { LiveChat, PrechatEntity, PrechatField } from './liveChat';
export type { DeviceMap, GeoPoint, MapMarker, MarkerCluster, MarkerIcon } from './maps';
export { type Platform, platform } from './platform';
export type { CustomEvent, PushService } from './pushService';
export { recordOpenedPages, recordPlatform } from './recording';
export type { BrowserSearchIndex, SearchItem } from './searchIndex';
export { recordCalls } from './sentCalls';
export type { SharedContent } from './shareSheet';
export type { StatusBar } from './statusBar';
export { storage } from './storage';
export type { Tracking } from './tracking';
export type { WalletLine, WalletRequest, WalletResult } from './walletSheet';
