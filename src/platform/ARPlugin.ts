/**
 * Shows the 3D model of a product in the room, behind the transparent page. All that it reports and
 * answers is one of its own constants.
 */
export interface ARPlugin extends ARConstants {
  getAvailability(callback: (availability: string) => void): void;
  /** Offers the system's own service for it, where that is missing. */
  requestInstall(callback: (status: string) => void): void;

  /** Opens the scene. One that is open carries on. */
  initialize(options: { debug: boolean }): void;
  setStateChangeCallback(callback: (report: { state: string }) => void): void;
  setTrackingStateChangeCallback(callback: (report: TrackingReport) => void): void;
  setDownloadProgressCallback(callback: (report: DownloadReport) => void): void;

  /** Without an error the model waits for the touch that places it. */
  addModel(options: { url?: string }, callback: (error?: unknown) => void): void;
  cancelDownload(): void;
  touchBegan(event: TouchEvent): void;
  touchMoved(event: TouchEvent): void;
  touchEnded(event: TouchEvent): void;
  touchCancelled(event: TouchEvent): void;
  /** Raises the model above the floor, by metres. */
  lift(metres: string): void;

  /** The image is a data address. */
  screenshot(callback: (error: unknown, picture?: { image: string }) => void): void;
  /** Ends the scene, if there is one. */
  destroy(): void;
}

export interface TrackingReport {
  state: string;
  reason?: string | null;
}

export interface DownloadReport {
  progress: number;
  totalBytesWritten: number;
  totalBytesExpectedToWrite: number;
}

class ARConstants {
  readonly STATE_INITIALIZING: string = 'initializing';
  readonly STATE_READY: string = 'ready';
  readonly STATE_LOADING: string = 'loading';
  readonly STATE_POSITIONING: string = 'positioning';
  readonly STATE_EDITING: string = 'editing';

  readonly TRACKING_STATE_NOT_AVAILABLE: string = 'not_available';
  readonly TRACKING_STATE_LIMITED: string = 'limited';
  readonly TRACKING_STATE_NORMAL: string = 'normal';
  readonly LIMITED_TRACKING_REASON_EXCESSIVE_MOTION: string = 'excessive_motion';
  readonly LIMITED_TRACKING_REASON_INSUFFICIENT_FEATURES: string = 'insufficient_features';
  readonly LIMITED_TRACKING_REASON_INITIALIZING: string = 'initializing';

  readonly AVAILABILITY_SUPPORTED_APK_TOO_OLD: string = 'SUPPORTED_APK_TOO_OLD';
  readonly AVAILABILITY_SUPPORTED_INSTALLED: string = 'SUPPORTED_INSTALLED';
  readonly AVAILABILITY_SUPPORTED_NOT_INSTALLED: string = 'SUPPORTED_NOT_INSTALLED';
  readonly AVAILABILITY_UNKNOWN_CHECKING: string = 'UNKNOWN_CHECKING';
  readonly AVAILABILITY_UNKNOWN_ERROR: string = 'UNKNOWN_ERROR';
  readonly AVAILABILITY_UNKNOWN_TIMED_OUT: string = 'UNKNOWN_TIMED_OUT';
  readonly AVAILABILITY_UNSUPPORTED_DEVICE_NOT_CAPABLE: string = 'UNSUPPORTED_DEVICE_NOT_CAPABLE';
  readonly STATUS_INSTALLED: string = 'INSTALLED';
  readonly STATUS_INSTALL_REQUESTED: string = 'INSTALL_REQUESTED';
}

/** The base of those that run in a browser: the constants, and reports to whoever has asked for them. */
export class ARReporter extends ARConstants {
  protected state = this.STATE_INITIALIZING;
  private onStateChange?: (report: { state: string }) => void;
  private onTrackingChange?: (report: TrackingReport) => void;
  private onProgress?: (report: DownloadReport) => void;

  setStateChangeCallback(callback: (report: { state: string }) => void) {
    this.onStateChange = callback;
  }

  setTrackingStateChangeCallback(callback: (report: TrackingReport) => void) {
    this.onTrackingChange = callback;
  }

  setDownloadProgressCallback(callback: (report: DownloadReport) => void) {
    this.onProgress = callback;
  }

  protected changeState(state: string) {
    this.state = state;
    this.onStateChange?.({ state });
  }

  protected reportTracking(state: string, reason: string | null = null) {
    this.onTrackingChange?.({ state, reason });
  }

  protected reportProgress(written: number, expected: number) {
    this.onProgress?.({
      progress: written / expected,
      totalBytesWritten: written,
      totalBytesExpectedToWrite: expected,
    });
  }
}
