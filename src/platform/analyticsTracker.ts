/** The fields of a hit, by their names in the measurement protocol: "&ec" is the event's category. */
export type Hit = Record<`&${string}`, string | number | boolean | null | undefined>;

/** The phone's own tracker of screens and events. It keeps hits and sends them from time to time. */
export interface AnalyticsTracker {
  setTrackingId(id: string): Promise<void>;
  setDispatchInterval(seconds: number): Promise<void>;
  setLogLevel(level: 'verbose' | 'error'): Promise<void>;
  setAppOptOut(isOut: boolean): Promise<void>;
  setIDFAEnabled(isEnabled: boolean): Promise<void>;
  getClientId(): Promise<string>;
  /** Sets a field of every hit to come. Without a value it is cleared. */
  set(field: string, value?: string | number | boolean | null): Promise<void>;
  send(hit: Hit): Promise<void>;
  dispatchHits(): Promise<void>;
}
