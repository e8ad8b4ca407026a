/*
 * Shows a text with a button that has the compared products start a new comparison. The click then
 * bubbles up to the notice, whose inherited handler hides it.
 */
import { html } from 'lit-html';
import { __, context } from '#framework';
import { NotificationView } from './NotificationView';

/** The product doesn't fit into the comparison: offers to begin a new one with it. */
export class NotificationStartNewCompareView extends NotificationView {
  protected icon = 'icon-alert';

  addClass() {
    return 'notification-start-new-compare';
  }

  protected content() {
    const { message, buttonLabel } = this.model.attributes;
    // An empty message gives way to this text too, whereas an empty buttonLabel is kept: only null
    // or undefined brings the default label.
    const defaultMessage =
      'Attenzione! Il confronto è possibile solo fra prodotti della stessa categoria';
    const startNewCompare = () => context.collections.comparedProducts.startNewCompare();
    return html`
      ${this.message(message || defaultMessage)}
      <button class="action js-button-start-new-compare" @click=${startNewCompare}>
        ${buttonLabel ?? __('Inizia una nuova comparazione')}
      </button>`;
  }
}
