import { html, nothing } from 'lit-html';
import { __, context, ModalView, type ModalViewOptions, pubsub } from '#framework';
import { platform } from '#platform';
import type { CodeFormat, Scanner } from '../../../platform/scanner';
import './BarcodeScannerModal.css';

export interface BarcodeScannerModalOptions extends ModalViewOptions {
  /** The kind of code to read; any kind, unless given. */
  format?: CodeFormat;
  /** Whether a line runs through the frame. */
  lineThrough?: boolean;
  /** How long the camera waits, in ms. */
  delay?: number;
  /** Gets the text of the code, an error, or nothing when the shopper cancelled. */
  callback?: Callback;
}

type Callback = (error?: unknown, text?: string) => void;

/** Holds the answer to the question for the camera, which is asked once in a run. */
const authorizedKey = 'QRScanner:authorized';

const target = (isWide: boolean, hasLine: boolean) => html`
  <div class="target ${isWide ? 'barcode' : ''}">
    <i class="top-left"></i>
    <i class="top-right"></i>
    <i class="bottom-left"></i>
    <i class="bottom-right"></i>
    ${hasLine ? html`<i class="line-through"></i>` : nothing}
  </div>`;

/** Reads one code with the camera, whose picture shows through the app meanwhile. */
export class BarcodeScannerModal extends ModalView {
  declare options: BarcodeScannerModalOptions;

  private startTimer = 0;
  private isOver = false;

  static showModal(callback: Callback): BarcodeScannerModal;
  static showModal(options: BarcodeScannerModalOptions, callback?: Callback): BarcodeScannerModal;
  static showModal(first: BarcodeScannerModalOptions | Callback, second?: Callback) {
    const options = typeof first === 'function' ? { callback: first } : first;
    const modal = new BarcodeScannerModal({ callback: second, ...options });
    modal.viewstack.pushView(modal, { animated: true, animatePreviousView: false });
    return modal;
  }

  constructor(options: BarcodeScannerModalOptions = {}) {
    super({ scroll: false, ...options, buttons: { cancel: __('Cancel'), ...options.buttons } });
    this.setDefaultOptions({ lineThrough: true, delay: 0 });
  }

  addClass() {
    return 'background-barcode-scanner-modal';
  }

  getAnimationPopDuration() {
    return 200;
  }

  onPush() {
    document.documentElement.classList.add('barcode-scanner-active');
  }

  onRender(rendered: boolean) {
    super.onRender(rendered);
    if (rendered) return;
    const { format, lineThrough, delay } = this.options;
    this.el.ariaLabel = __('Inquadra il codice');
    this.renderTemplate(target(format !== 'QR_CODE', lineThrough!), this.content);
    this.startTimer = window.setTimeout(() => this.startScan(), delay);
  }

  onCancel() {
    this.finish();
  }

  onBeforePop() {
    this.stopScan();
  }

  onDestroy() {
    super.onDestroy();
    this.stopScan(); // the stack itself may have gone
  }

  private async startScan() {
    const { scanner } = platform;
    if (!scanner || !(await this.prepare(scanner)) || this.isOver) return;
    let text: string | undefined;
    try {
      text = await scanner.scan(this.options.format);
    } catch (error) {
      this.report(__('Errore lettura barcode'));
      return this.finish(error);
    }
    this.finish(null, text);
  }

  /** Answers whether the app may use the camera. */
  private async prepare(scanner: Scanner) {
    const { cache } = context;
    try {
      if (!cache.get(authorizedKey)) cache.set(authorizedKey, await scanner.prepare());
    } catch {
      this.report(__('Errore preparazione barcode scanner'));
    }
    return cache.get<boolean>(authorizedKey);
  }

  private report(message: string) {
    if (!this.isOver) pubsub.trigger('error', new Error(message));
  }

  private finish(...answer: Parameters<Callback>) {
    if (this.isOver) return;
    this.options.callback?.(...answer);
    this.close();
  }

  /** Whatever takes the dialog away, the camera goes off and the app comes back. */
  private stopScan() {
    if (this.isOver) return;
    this.isOver = true;
    clearTimeout(this.startTimer);
    platform.scanner?.stop();
    document.documentElement.classList.remove('barcode-scanner-active');
  }
}
