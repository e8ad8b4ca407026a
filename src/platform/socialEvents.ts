/** Tells a social network what its members do in the app, to measure advertisements. */
export interface SocialEvents {
  logEvent(name: string, parameters: Record<string, unknown>, value?: number): void;
  logPurchase(value: number, currency: string, parameters: Record<string, unknown>): void;
  setAutoLogAppEventsEnabled(isEnabled: boolean): void;
  setAdvertiserIDCollectionEnabled(isEnabled: boolean): void;
}
