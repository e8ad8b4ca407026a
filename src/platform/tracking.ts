export interface TrackingInformation {
  /** Whether the user must allow tracking first, or has refused it. */
  isLimited: boolean;
  permission: TrackingPermission;
  advertisingId?: string;
}

export type TrackingPermission = 'notDetermined' | 'restricted' | 'denied' | 'authorized';

/** The advertising id of an iPhone and the question whether it may be used. No browser has it. */
export interface Tracking {
  getInformation(): Promise<TrackingInformation>;
  requestPermission(): Promise<TrackingPermission>;
}

/** Tells the social network's library whether it may follow its advertisements. */
export interface AdvertiserTracking {
  setEnabled(isEnabled: boolean): Promise<void>;
}

/** The owner of the browser's iPhone allows it. */
export function createTracking(): Tracking {
  return {
    getInformation: async () => ({
      isLimited: false,
      permission: 'authorized',
      advertisingId: '0',
    }),
    requestPermission: async () => 'authorized',
  };
}
