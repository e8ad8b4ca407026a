/*
 * Draws the message box that concrete dialogs fill in with a text, a label and what a tap does.
 */
import { html } from 'lit-html';
import { ModalView } from '#framework';
import './MessageModalView.css';

/** A text over the dimmed app. Its only button leads on. */
export abstract class MessageModalView extends ModalView {
  protected abstract text: string;
  protected abstract label: string;

  protected abstract onTap(): void;

  onRender() {
    this.el.role = 'alertdialog';
    this.el.ariaLabel = this.text;
    // The arrow function keeps the dialog as "this" when the button calls onTap.
    const message = html`
      <div class="overlay"></div>
      <div class="message-box">
        <p>${this.text}</p>
        <button class="main-action" @click=${() => this.onTap()}>${this.label}</button>
      </div>`;
    this.renderTemplate(message);
  }
}
