import { recordCalls } from './sentCalls';

interface Credentials {
  appKey: string;
  appSecret: string;
}

export interface CustomEvent {
  name: number;
  value?: number;
  transactionId?: string;
  properties: Record<string, unknown>;
}

/** Brings messages to the phone, also while the app is closed. */
export interface PushService {
  takeOff(config: {
    production: Credentials;
    development: Credentials;
    site: string;
  }): Promise<void>;
  setAndroidNotificationConfig(config: Record<string, string>): void;
  /** The number of this device. */
  getChannelID(): Promise<string>;
  /** The link of the message that has started the app. */
  getDeepLink(): Promise<string | undefined>;
  resetBadge(): Promise<void>;
  setBadgeNumber(number: number): Promise<void>;
  setUserNotificationsEnabled(isEnabled: boolean): void;
  setAnalyticsEnabled(isEnabled: boolean): void;
  setNamedUser(id: string): void;
  addCustomEvent(event: CustomEvent): void;
  /** Notes what is known of the shopper, for messages that concern them. */
  editChannelAttributes(): AttributeEditor;
}

export interface AttributeEditor {
  setAttribute(name: string, value: string | number): void;
  apply(): void;
}

/**
 * Messages come from the demo shop. An address with "?push=zelvaro://..." starts the app as a tap on
 * a message does.
 */
export function createPushService(): PushService {
  const editor = recordCalls<AttributeEditor>('push');
  const answers: Partial<PushService> = {
    async takeOff() {
      const { receiveMessages } = await import('./pushMessages');
      receiveMessages();
    },
    getChannelID: async () => 'browser',
    getDeepLink: async () => new URLSearchParams(location.search).get('push') ?? undefined,
    editChannelAttributes: () => editor,
  };
  return recordCalls('push', answers, 'takeOff');
}
