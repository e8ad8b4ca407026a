import { html } from 'lit-html';
import { __, context, ModalView, type ModalViewOptions } from '#framework';
import './ARLiftModalView.css';

export interface ARLiftModalOptions extends ModalViewOptions {
  /** How high the model hangs already, in metres. */
  lift?: number | string;
}

type Callback = (isConfirmed: false) => void;

interface Slider {
  /** In metres. */
  lift: number | string;
  onLift(event: Event): void;
  onClose(event: Event): void;
}

const slider = ({ lift, onLift, onClose }: Slider) => html`
  <p class="height"><b>${getTextValue(lift)}</b> cm</p>
  <input
    type="range"
    min="0"
    max="1.5"
    step="0.01"
    aria-label=${__('Altezza dal pavimento')}
    aria-valuetext="${getTextValue(lift)} cm"
    .value=${String(lift)}
    @input=${onLift}
  />
  <button class="tool-button" aria-label=${__('Fatto')} @click=${onClose}>
    <i class="icon-lift"></i>
  </button>`;

/**
 * Lifts the model from the floor. Triggers "lift" with the height in metres, as a text, and "close".
 * All around it the scene stays in reach.
 */
export class ARLiftModalView extends ModalView {
  declare options: ARLiftModalOptions;

  static showModal(callback: Callback): ARLiftModalView;
  static showModal(options: ARLiftModalOptions, callback: Callback): ARLiftModalView;
  static showModal(first: ARLiftModalOptions | Callback, second?: Callback) {
    const [options, callback] = typeof first === 'function' ? [{}, first] : [first, second!];
    const modal = new ARLiftModalView(options);
    modal.once('close', () => callback(false));
    context.viewstack.pushView(modal, { animated: true, animatePreviousView: false });
    return modal;
  }

  constructor(options: ARLiftModalOptions = {}) {
    super({ lift: 0, ...options, buttons: {}, scroll: false });
  }

  addClass() {
    return 'ar-lift-modal';
  }

  covers() {
    return false;
  }

  onRender(rendered: boolean) {
    super.onRender(rendered);
    this.draw(this.options.lift!);
  }

  onLift({ target }: Event) {
    const { value } = target as HTMLInputElement;
    this.draw(value);
    this.trigger('lift', value);
  }

  onClose(event?: Event) {
    this.trigger('close');
    super.onClose(event);
  }

  /** Also when the back key takes it away. */
  onPop() {
    this.trigger('close');
  }

  /** A tap beside it is for the scene. */
  cancel() {}

  private draw(lift: number | string) {
    const content = slider({
      lift,
      onLift: event => this.onLift(event),
      onClose: event => this.onClose(event),
    });
    this.renderTemplate(content, this.content);
  }
}

/** The centimetres of a text in metres. */
export function getTextValue(metres: number | string) {
  return String(Math.round(Number(metres) * 100));
}
