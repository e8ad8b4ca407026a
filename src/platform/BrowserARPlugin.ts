/*
 * Runs a 3D scene in the browser and reports on it through callbacks. initialize() opens the
 * scene, addModel() downloads a file and loads it there, and the next touch places the model. From
 * then on fingers or the mouse move it. The shared state decides what a touch does, and destroy()
 * gives everything up so that initialize() can start afresh.
 */
import { type ARPlugin, ARReporter } from './ARPlugin';
import type { ARScene, Point } from './ARScene';
import { askForMotion } from './askForMotion';

/** Shows models before the picture of the camera or, without one, in the photograph of a room. */
export class BrowserARPlugin extends ARReporter implements ARPlugin {
  private opening?: Promise<ARScene>;
  /** Once it is open. */
  private scene?: ARScene;
  private download = new AbortController();
  private mouse = new AbortController();

  getAvailability(callback: (availability: string) => void) {
    const canDraw = document.createElement('canvas').getContext('webgl2');
    callback(
      canDraw
        ? this.AVAILABILITY_SUPPORTED_INSTALLED
        : this.AVAILABILITY_UNSUPPORTED_DEVICE_NOT_CAPABLE,
    );
  }

  requestInstall(callback: (status: string) => void) {
    callback(this.STATUS_INSTALLED);
  }

  async initialize() {
    if (this.opening) return;
    askForMotion();
    const opening = import('./ARScene').then(({ ARScene }) => ARScene.open());
    // Set before the first await, so that a second call returns at once while the scene is still
    // opening.
    this.opening = opening;
    await Promise.resolve(); // the callbacks are set right after this call
    this.changeState(this.STATE_INITIALIZING);
    this.reportTracking(this.TRACKING_STATE_LIMITED, this.LIMITED_TRACKING_REASON_INITIALIZING);

    const scene = await opening.catch(() => undefined); // whoever adds a model is told
    // destroy() may have come while the scene was opening, perhaps with a new initialize() after
    // it. Nobody else holds this late scene, so it is closed here.
    if (this.opening !== opening) return scene?.close();
    this.scene = scene;
    this.listenToMouse();
    this.reportTracking(this.TRACKING_STATE_NORMAL);
    this.changeState(this.STATE_READY);
  }

  async addModel({ url = '' }: { url?: string }, callback: (error?: unknown) => void) {
    // An aborted controller stays so, and would end the next download at once.
    this.download = new AbortController();
    const { signal } = this.download;
    this.changeState(this.STATE_LOADING);
    try {
      const file = await this.readFile(url, signal);
      const scene = await this.opening!;
      await scene.load(file);
      // load() knows nothing of the signal, so a cancellation during it shows only here.
      signal.throwIfAborted();
    } catch (error) {
      this.changeState(this.STATE_READY);
      // After an abort any error counts as the cancellation, whatever was thrown.
      callback(signal.aborted ? 'cancelled' : error);
      return;
    }
    this.changeState(this.STATE_POSITIONING);
    callback();
  }

  cancelDownload() {
    this.download.abort();
  }

  touchBegan({ touches }: TouchEvent) {
    this.begin([...touches]);
  }

  touchMoved({ touches }: TouchEvent) {
    this.move([...touches]);
  }

  /** The fingers that stay take over. */
  touchEnded({ touches }: TouchEvent) {
    // A new grab measures from the fingers that are left. With fingers at 100 and 300 the centre
    // is 200; when the second one goes it is 100, and the model would jump by that difference.
    if (touches.length > 0) this.scene?.grab([...touches]);
  }

  touchCancelled(event: TouchEvent) {
    this.touchEnded(event);
  }

  lift(metres: string) {
    this.scene?.lift(Number(metres));
  }

  screenshot(callback: (error: unknown, picture?: { image: string }) => void) {
    if (this.scene) callback(null, { image: this.scene.takePicture() });
    else callback(new Error('There is no scene'));
  }

  destroy() {
    this.cancelDownload();
    this.mouse.abort();
    this.scene?.close();
    this.scene = undefined;
    this.opening = undefined;
  }

  private async readFile(url: string, signal: AbortSignal) {
    const response = await fetch(url, { signal });
    if (!response.ok) throw new Error(`${url} answers ${response.status}`);
    // A missing header gives 0. After 500 bytes the report is then 500 of 500, while a size of
    // 1000 makes it 500 of 1000.
    const size = Number(response.headers.get('Content-Length'));
    const pieces: Uint8Array<ArrayBuffer>[] = [];
    let written = 0;
    const reader = response.body!.getReader();
    for (let read = await reader.read(); !read.done; read = await reader.read()) {
      pieces.push(read.value);
      written += read.value.length;
      this.reportProgress(written, Math.max(size, written)); // not every server tells the size
    }
    return new Blob(pieces).arrayBuffer();
  }

  private begin(fingers: Point[]) {
    const { scene, state } = this;
    if (!scene) return;
    // Only the first touch places the model. The grab below comes after it, since it measures from
    // the model's new place.
    if (state === this.STATE_POSITIONING) {
      scene.place(fingers[0]!);
      this.changeState(this.STATE_EDITING);
    }
    scene.grab(fingers);
  }

  private move(fingers: Point[]) {
    if (this.state === this.STATE_EDITING) this.scene?.follow(fingers);
  }

  /** On a desktop the mouse stands in for one finger, and its wheel turns the model. */
  private listenToMouse() {
    this.mouse = new AbortController();
    const { signal } = this.mouse;
    // A press on a button or in a dialog must not place or drag the model.
    const isOnScene = ({ target }: Event) => !(target as Element).closest('button, [role=dialog]');
    const onMouse = (event: MouseEvent) => {
      // The mouse also moves with no button held, which is no drag.
      if (event.buttons === 0 || !isOnScene(event)) return;
      if (event.type === 'mousedown') this.begin([event]);
      else this.move([event]);
    };
    window.addEventListener('mousedown', onMouse, { signal });
    window.addEventListener('mousemove', onMouse, { signal });
    window.addEventListener(
      'wheel',
      event => {
        // A deltaY of 100 turns the model by a third of a radian, about 19 degrees.
        if (this.state === this.STATE_EDITING) this.scene?.turn(event.deltaY / 300);
      },
      { signal, passive: true },
    );
  }
}
