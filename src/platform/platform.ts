import type { ARPlugin } from './ARPlugin';
import type { ActionSheet } from './actionSheet';
import type { AnalyticsTracker } from './analyticsTracker';
import type { AppAnalytics, OldAppAnalytics } from './appAnalytics';
import type { AppInfo } from './appInfo';
import type { AppleSignIn } from './appleSignIn';
import type { AppRating } from './appRating';
import type { BarcodeScanner } from './barcodeScanner';
import type { Camera } from './camera';
import type { ConsentService } from './consentService';
import type { Cropper } from './cropper';
import type { DeviceInformation } from './device';
import type { Dialogs } from './dialogs';
import type { FacebookSignIn } from './facebookSignIn';
import type { Files } from './files';
import type { Geofencing } from './geofencing';
import type { GoogleSignIn } from './googleSignIn';
import type { HeaderColor } from './headerColor';
import type { HttpClient } from './httpClient';
import type { InAppBrowser } from './inAppBrowser';
import type { DynamicLinkService, UniversalLinkService } from './incomingLinks';
import type { IndoorMap } from './indoorMap';
import type { Keyboard } from './keyboard';
import type { LiveChat } from './liveChat';
import type { Maps } from './maps';
import type { Orientation } from './orientation';
import type { Position } from './position';
import type { PushService } from './pushService';
import type { Runtime } from './runtime';
import type { Scanner } from './scanner';
import type { SearchIndex } from './searchIndex';
import type { ShakeWatcher } from './shakeWatcher';
import type { ShareSheet } from './shareSheet';
import type { SocialEvents } from './socialEvents';
import type { StatusBar } from './statusBar';
import type { SystemSettings } from './systemSettings';
import type { AdvertiserTracking, Tracking } from './tracking';
import type { TapticFeedback, Vibration } from './vibration';
import type { VideoPlayer } from './videoPlayer';
import type { WalletSheet } from './walletSheet';

/** What the phone offers to the app. A missing member is a service that this device lacks. */
export interface Platform {
  runtime?: Runtime;
  device?: DeviceInformation;
  appInfo?: AppInfo;
  statusBar?: StatusBar;
  headerColor?: HeaderColor;
  vibration?: Vibration;
  tapticFeedback?: TapticFeedback;
  keyboard?: Keyboard;
  orientation?: Orientation;
  position?: Position;
  systemSettings?: SystemSettings;
  maps?: Maps;
  indoorMap?: IndoorMap;
  barcodeScanner?: BarcodeScanner;
  scanner?: Scanner;
  dialogs?: Dialogs;
  actionSheet?: ActionSheet;
  camera?: Camera;
  cropper?: Cropper;
  /** Without it the app opens windows of the browser. */
  inAppBrowser?: InAppBrowser;
  files?: Files;
  /** Only an iPhone or iPad has it. */
  searchIndex?: SearchIndex;
  shakeWatcher?: ShakeWatcher;
  shareSheet?: ShareSheet;
  /** It comes with its first use. */
  augmentedReality?(): Promise<ARPlugin>;
  videoPlayer?: VideoPlayer;
  liveChat?: LiveChat;
  appRating?: AppRating;
  tracking?: Tracking;
  advertiserTracking?: AdvertiserTracking;
  httpClient?: HttpClient;
  analyticsTracker?: AnalyticsTracker;
  appAnalytics?: AppAnalytics;
  /** Some builds bring the service in this older form. */
  oldAppAnalytics?: OldAppAnalytics;
  socialEvents?: SocialEvents;
  push?: PushService;
  consent?: ConsentService;
  dynamicLinks?: DynamicLinkService;
  universalLinks?: UniversalLinkService;
  geofencing?: Geofencing;
  facebookSignIn?: FacebookSignIn;
  googleSignIn?: GoogleSignIn;
  appleSignIn?: AppleSignIn;
  /** Only an iPhone or iPad has it. */
  walletSheet?: WalletSheet;
}

/** Filled before the app's code loads. It stays empty when the app runs as a plain web page. */
export const platform: Platform = {};
