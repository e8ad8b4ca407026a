export type EventParameters = Record<string, unknown>;

/** Counts what happens in the app, under the name of the screen on show. */
export interface AppAnalytics {
  logEvent(name: string, parameters: EventParameters): void;
  setUserId(id: string | null): void;
  setUserProperty(name: string, value: string | null): void;
  setDefaultEventParameters(parameters: EventParameters): void;
  setCurrentScreen(name: string): void;
}

/** An older build of the same service, which calls two operations otherwise. */
export interface OldAppAnalytics extends Omit<AppAnalytics, 'setCurrentScreen'> {
  setScreenName(name: string): void;
  setAnalyticsCollectionEnabled(isEnabled: boolean): void;
}
