/*
 * Frames the services of one cart line in a dialog with a title and a close button. The list
 * inside is a subview that handles its own changes, so the dialog only places its element and
 * passes on that it was closed. It is opened through the static method, which ties the callback to
 * "close" before the view goes on the stack.
 */
import { html } from 'lit-html';
import { __, context, ModalView, type ModalViewOptions } from '#framework';
import type { CartEntry } from '../models/CartEntries';
import { CartEntryServicesView } from './CartEntryServicesView';
import './CartEntryServicesModalView.css';

interface CartEntryServicesModalViewOptions extends ModalViewOptions<CartEntry> {
  model: CartEntry;
}

const servicesDialog = (list: HTMLElement, onClose: () => void) => html`
  <header>
    <button aria-label=${__('Chiudi')} @click=${onClose}><i class="icon-close"></i></button>
    <h2>${__('Servizi aggiuntivi')}</h2>
  </header>
  ${list}`;

/** All that can be bought with the product of a line. Triggers "close" when the shopper has done. */
export class CartEntryServicesModalView extends ModalView<CartEntry> {
  private list: CartEntryServicesView;

  /** Calls back once the shopper has closed it. */
  static showModal(options: CartEntryServicesModalViewOptions, callback = () => {}) {
    const modal = new CartEntryServicesModalView(options);
    modal.once('close', callback);
    context.viewstack.pushView(modal, { animated: true, animatePreviousView: false });
  }

  constructor(options: CartEntryServicesModalViewOptions) {
    // These two come after the spread, so they win over whatever the caller passes.
    super({ ...options, buttons: {}, scroll: false });
    this.list = new CartEntryServicesView({ state: this.state, model: options.model });
    this.addSubView('services', this.list);
  }

  addClass() {
    return 'cart-entry-services-modal';
  }

  onRender(rendered: boolean) {
    super.onRender(rendered);
    this.el.ariaLabel = __('Servizi aggiuntivi');
    const dialog = servicesDialog(this.list.el, () => this.onCancel());
    this.renderTemplate(dialog, this.content);
    // Later renders skip this, since the list listens to the models and redraws itself.
    if (!rendered) this.list.render();
  }

  onCancel() {
    this.trigger('close');
    this.close();
  }
}
