import { html, nothing } from 'lit-html';
import { __, context, device, env, PageView, type PageViewOptions } from '#framework';
import { platform } from '#platform';
import { coverApp, createPageBar } from '#shell';
import { playShake } from '../controllers/playGames';
import { BagsScene } from './BagsScene';
import './ShakePage.css';

/** How hard one has to shake. */
const SENSITIVITY = 40;

/** In ms. */
const WATCH_DELAY = 500;
const FALL_TIME = 3000;
const TURN_TIME = 1000;

/** Shopping bags hang from the sky. Who shakes the phone until they fall may win a prize. */
export class ShakePage extends PageView {
  protected barColor = 'C0';
  private scene = new BagsScene();
  private watchTimer = 0;
  private turnTimer = 0;
  private hasFallen = false;
  /** Whether this device has to be shaken by a button. */
  private needsButton = false;
  /** Who looks at another tab doesn't play. */
  private sight = new IntersectionObserver(([entry]) => {
    if (entry!.isIntersecting) this.wake();
    else this.rest();
  });

  constructor(options: PageViewOptions) {
    super(options);
    this.addSubView('navigationBar', createPageBar(this, { center: 'Shake' }));
    this.debounce('onTap');
    // Here phones are tilted, and some turn with that as tablets do.
    if (!this.isTablet) this.listenTo(device, 'changeViewport', this.onChangeViewport);
  }

  addClass() {
    return 'shake-page';
  }

  onRender(rendered: boolean) {
    const content = html`
      ${this.scene.el}
      <p>
        ${__('Shakera il telefono per scoprire la sorpresa dedicata a te')}
        <b>${__('e accumulare')} ${env.GAMIFICATION_EXTRA_POINT} ${__('punti extra.')}</b>
      </p>
      ${
        this.needsButton
          ? html`<button class="main-action" @click=${() => this.onTap()}>${__('Scuoti')}</button>`
          : nothing
      }`;
    this.renderTemplate(content);
    if (!rendered) this.initScene();
  }

  onActivate(isPush: boolean) {
    super.onActivate(isPush);
    this.sight.observe(this.el);
  }

  onDeactivate() {
    super.onDeactivate();
    this.sight.disconnect();
    this.rest();
  }

  onDestroy() {
    super.onDestroy();
    clearTimeout(this.turnTimer);
    this.sight.disconnect();
    this.rest();
    this.resetScene();
  }

  initScene() {
    this.scene.hang();
  }

  resetScene() {
    this.scene.clear();
  }

  /** Lets the bags move, and feel where "down" is. */
  startDetectMotion() {
    this.scene.start();
    window.addEventListener('deviceorientation', this.onUpdateGravity, true);
  }

  stopDetectMotion() {
    this.scene.stop();
    window.removeEventListener('deviceorientation', this.onUpdateGravity, true);
  }

  startShake() {
    if (this.hasFallen) return;
    this.watchTimer = window.setTimeout(() => this.watch(), WATCH_DELAY);
  }

  /** Who lets the app feel the phone only now can shake it. For all others the tap does it. */
  async onTap() {
    const mayFeel = await platform.shakeWatcher?.requestPermission?.();
    if (mayFeel && !this.destroyed) await holdTaps(this.watch());
    if (this.needsButton && !this.destroyed) this.onShake();
  }

  private async watch() {
    const start = platform.shakeWatcher?.start(() => this.onShake(), SENSITIVITY);
    this.needsButton = !(await start);
    this.render();
  }

  stopShake() {
    clearTimeout(this.watchTimer);
    platform.shakeWatcher?.stop();
  }

  /** The bags fall, and then the shopper hears what was in them. */
  async onShake() {
    if (this.hasFallen) return;
    this.hasFallen = true;
    this.needsButton = false;
    this.render();
    this.stopShake();
    this.scene.drop();
    context.vibrate();
    await holdTaps(new Promise(resolve => setTimeout(resolve, FALL_TIME)));
    if (this.destroyed) return;
    await playShake();
    this.close();
  }

  /** The back key waits as well: who leaves now would have shaken for nothing. */
  closeTop() {
    return this.hasFallen;
  }

  private wake() {
    this.startDetectMotion();
    this.startShake();
  }

  private rest() {
    this.stopDetectMotion();
    this.stopShake();
  }

  /** A device that lies flat feels no weight, and one on its side feels it there. */
  onUpdateGravity = ({ beta, gamma }: DeviceOrientationEvent) => {
    if (beta === null || gamma === null) return; // a device without sensors
    const front = clamp(beta) / 90;
    const side = clamp(gamma) / 90;
    const pulls: Record<number, { x: number; y: number }> = {
      0: { x: side, y: front },
      90: { x: front, y: -side },
      180: { x: -side, y: -front },
      270: { x: -front, y: side },
    };
    const pull = pulls[screen.orientation.angle];
    if (pull) this.scene.pull(pull);
  };

  /** Pushes the bags as the phone is pushed. Agreed name. */
  onUpdateMotion({ acceleration }: DeviceMotionEvent) {
    const { x, y } = acceleration ?? {};
    this.scene.push({ x: (x ?? 0) / 1000, y: (y ?? 0) / 1000 });
  }

  /** A turned device has another scene. */
  onChangeViewport() {
    clearTimeout(this.turnTimer);
    this.turnTimer = window.setTimeout(() => {
      if (!this.rendered) return;
      this.initScene();
      if (this.hasFallen) this.scene.drop();
    }, TURN_TIME);
  }
}

/** Taps wait as during any other work, but nothing hides the bags. */
const holdTaps = (work: Promise<unknown>) => coverApp(work, { delay: FALL_TIME });

const clamp = (degrees: number) => Math.max(-90, Math.min(90, degrees));
