/*
 * Acts out an AR session with timers, a background photograph and a ready-made picture.
 * initialize() leads from initializing to ready after two seconds, addModel() from loading to
 * positioning, and a touch from there to editing; the page learns of each step through the
 * reporting methods inherited from ARReporter. The open flag and the timer handles are shared by
 * these methods, and destroy() resets them so that a later initialize() starts afresh.
 */
import { type ARPlugin, ARReporter } from '#platform';

const MODEL_SIZE = 10_240;
const PIECE_SIZE = 1_000;

/**
 * Plays the part of the viewer where there is none: the whole way of a model into the room, which is
 * a photograph, but no model.
 */
export class MockARPlugin extends ARReporter implements ARPlugin {
  private timers: number[] = [];
  private download = 0;
  private isOpen = false;

  /** How long each piece of the model takes to come, in ms. */
  constructor(private pieceDelay = 50_000) {
    super();
  }

  getAvailability(callback: (availability: string) => void) {
    callback(this.AVAILABILITY_SUPPORTED_INSTALLED);
  }

  requestInstall(callback: (status: string) => void) {
    callback(this.STATUS_INSTALLED);
  }

  initialize() {
    // A repeated call while the scene is open must change nothing, or the state would fall back to
    // initializing and the first timers would lose their handles.
    if (this.isOpen) return;
    this.isOpen = true;
    document.body.style.background = 'url(assets/img/ar_mock_room.jpg) no-repeat bottom center';
    this.changeState(this.STATE_INITIALIZING);
    const limit = (reason: string) => this.reportTracking(this.TRACKING_STATE_LIMITED, reason);
    limit(this.LIMITED_TRACKING_REASON_INITIALIZING);
    this.timers = [
      window.setTimeout(() => {
        limit(this.LIMITED_TRACKING_REASON_INSUFFICIENT_FEATURES);
        limit(this.LIMITED_TRACKING_REASON_EXCESSIVE_MOTION);
      }, 500),
      window.setTimeout(() => {
        this.reportTracking(this.TRACKING_STATE_NORMAL);
        this.changeState(this.STATE_READY);
      }, 2000),
    ];
  }

  /** The callback is for failures, and there are none. */
  addModel() {
    this.changeState(this.STATE_LOADING);
    // Without this, a download still under way would go on reporting beside the new one.
    clearInterval(this.download);
    let written = 0;
    this.download = window.setInterval(() => {
      // The total may overshoot: the eleventh piece reports 11,000 of 10,240 and ends the
      // download, which takes 1,100 ms at a delay of 100.
      written += PIECE_SIZE;
      this.reportProgress(written, MODEL_SIZE);
      if (written < MODEL_SIZE) return;
      clearInterval(this.download);
      this.changeState(this.STATE_POSITIONING);
    }, this.pieceDelay);
  }

  cancelDownload() {
    clearInterval(this.download);
    this.changeState(this.STATE_READY);
  }

  touchBegan() {
    if (this.state === this.STATE_POSITIONING) this.changeState(this.STATE_EDITING);
  }

  touchEnded() {
    this.touchBegan();
  }

  touchMoved() {}
  touchCancelled() {}
  lift() {}

  async screenshot(callback: (error: unknown, picture?: { image: string }) => void) {
    const picture = new Image();
    picture.src = 'assets/img/ar/ar_mock_screenshot.png';
    try {
      // Waits for the pixels, since the canvas takes its size from the picture; one that can't be
      // decoded goes to the callback as an error.
      await picture.decode();
    } catch (error) {
      return callback(error);
    }
    const canvas = document.createElement('canvas');
    canvas.width = picture.naturalWidth;
    canvas.height = picture.naturalHeight;
    canvas.getContext('2d')!.drawImage(picture, 0, 0);
    callback(null, { image: canvas.toDataURL() });
  }

  destroy() {
    this.isOpen = false;
    for (const timer of this.timers) clearTimeout(timer);
    clearInterval(this.download);
    document.body.style.background = '';
  }
}
