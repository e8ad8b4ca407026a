/*
 * Photographs the AR scene for a dialog that previews the framed picture and hands it to the share
 * sheet. The constructor starts a timer; when it ends, the shot is taken, framed and stored in
 * `image`, and a new render fills the empty picture box and enables the share button. If no
 * picture comes out of this, the dialog closes itself. Closing by button, by failure or by the
 * back key is reported through the same "close" event.
 */
import { html, nothing } from 'lit-html';
import { __, call, context, ModalView, type ModalViewOptions } from '#framework';
import { platform } from '#platform';
import { whileBusy } from '#shell';
import { getAR } from '../controllers/arPlugin';
import type { Frame } from './frameScreenshot';
import './ARScreenshotModalView.css';

export interface ARScreenshotModalOptions extends ModalViewOptions, Partial<Frame> {
  productCode?: string;
}

type Callback = (isConfirmed: false) => void;

/** For the movements of the dialog, in ms. */
const PAUSE = 400;

interface Screenshot {
  /** Nothing until it is taken. */
  image?: string;
  onClose(event: Event): void;
  onShare(): void;
}

const screenshot = ({ image, onClose, onShare }: Screenshot) => html`
  <header>
    <button class="tool-button" aria-label=${__('Chiudi')} @click=${onClose}>
      <i class="icon-close"></i>
    </button>
    <h2>${__('Condividi lo screenshot')}</h2>
  </header>
  <div class="picture">${image ? html`<img src=${image} alt=${__('Screenshot')} />` : nothing}</div>
  <button
    class="tool-button share"
    aria-label=${__('Condividi')}
    ?disabled=${!image}
    @click=${onShare}
  ><i class="nvt-icon-share"></i></button>`;

/** Takes a picture of the scene, and sends it to somebody. Triggers "close". */
export class ARScreenshotModalView extends ModalView {
  /**
   * Narrows the type without emitting a field, which could otherwise reset what `super()` has
   * stored.
   */
  declare options: ARScreenshotModalOptions;

  /** With the frame around it, as a data address. */
  private image?: string;

  static showModal(callback?: Callback): ARScreenshotModalView;
  static showModal(options: ARScreenshotModalOptions, callback?: Callback): ARScreenshotModalView;
  static showModal(first: ARScreenshotModalOptions | Callback = {}, second?: Callback) {
    const [options, callback] = typeof first === 'function' ? [{}, first] : [first, second];
    const modal = new ARScreenshotModalView(options);
    // Both `onClose` and `onPop` trigger "close", so one dismissal may raise it twice; `once`
    // holds the callback to a single call.
    modal.once('close', () => callback?.(false));
    context.viewstack.pushView(modal, { animated: true, animatePreviousView: false });
    return modal;
  }

  constructor(options: ARScreenshotModalOptions = {}) {
    // The last two come after the spread, so a caller's own values for them are ignored.
    super({ ...options, buttons: {}, scroll: false });
    setTimeout(() => this.takeScreenshot(), PAUSE);
  }

  addClass() {
    return 'ar-screenshot-modal';
  }

  onRender(rendered: boolean) {
    super.onRender(rendered);
    this.el.ariaLabel = __('Condividi lo screenshot');
    const content = screenshot({
      image: this.image,
      onClose: event => this.onClose(event),
      onShare: () => this.onShare(),
    });
    this.renderTemplate(content, this.content);
  }

  onClose(event?: Event) {
    this.trigger('close');
    super.onClose(event);
  }

  /** Also when the back key takes it away. */
  onPop() {
    this.trigger('close');
  }

  onShare() {
    if (!this.image) return;
    const sharing = platform.shareSheet?.open({ subject: 'Screenshot', files: [this.image] });
    sharing?.catch(() => {}); // whether it was sent is the shopper's own business
  }

  async addBase64Image(image: string) {
    const { frameScreenshot } = await import('./frameScreenshot');
    this.image = await frameScreenshot(image, this.options);
    this.render();
  }

  private async takeScreenshot() {
    // The shopper may close the dialog during the pause, or later while the picture is being made,
    // hence the second check below.
    if (this.destroyed) return;
    const isShown = await whileBusy(this.showScreenshot());
    if (!isShown && !this.destroyed) this.onClose();
  }

  private async showScreenshot() {
    const picture = await call<{ image: string }>(done => getAR().screenshot(done));
    if (!picture?.image) throw new Error(__('Non è stato possibile scattare la foto'));
    // A second pause: with PAUSE at 400 the picture appears 800 ms after construction at the
    // earliest, plus the time for the shot and the framing.
    await new Promise(resolve => setTimeout(resolve, PAUSE));
    await this.addBase64Image(picture.image);
    return true;
  }
}
