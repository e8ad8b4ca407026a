/*
 * Shows a sorted list of search values as plain paragraphs in a modal and passes the outcome to a
 * callback. showModal connects the callback before it pushes the modal, so that an early event is
 * not missed.
 */
import { html } from 'lit-html';
import { __, context, ModalView, type ModalViewOptions } from '#framework';
import type { FacetValues } from '../../catalogue/models/FacetValues';
import './CanvasCodeModalView.css';

interface CanvasCodeModalOptions extends ModalViewOptions {
  collection: FacetValues;
}

/**
 * Called with nothing after "pay" and with false after "close".
 */
type Callback = (isPaid?: false) => void;

/** Lists the codes of all flyers and promotions that the search knows. */
export class CanvasCodeModalView extends ModalView {
  declare collection: FacetValues;

  static showModal(options: CanvasCodeModalOptions, callback: Callback = () => {}) {
    const modal = new CanvasCodeModalView(options);
    modal.once('close', () => callback(false));
    modal.once('pay', () => callback());
    context.viewstack.pushView(modal, { animated: true });
  }

  constructor(options: CanvasCodeModalOptions) {
    // Buttons given by the caller replace the default set as a whole; the two are not merged.
    super({ ...options, buttons: options.buttons ?? { close: __('CHIUDI') } });
  }

  addClass() {
    return 'canvascodes-modal';
  }

  onRender(rendered: boolean) {
    super.onRender(rendered);
    if (rendered) return;
    this.el.ariaLabel = __('Canvas');
    this.collection.sort();
    this.renderTemplate(
      this.collection.map(value => html`<p>${value.toSearchString()}</p>`),
      this.content,
    );
  }

  /** Agreed name. */
  onPay() {
    this.trigger('pay');
    this.close();
  }
}
