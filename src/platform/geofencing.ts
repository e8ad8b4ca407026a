/** Follows where the phone is, as far as its owner allows. */
export interface Geofencing {
  getPermissionsStatus(done: (status: string) => void): void;
  requestPermissions(inBackground: boolean): void;
  startTrackingResponsive(): void;
  trackOnce(done?: (answer?: unknown) => void): void;
  setUserId(id: string): void;
}
