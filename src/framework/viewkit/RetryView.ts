import { html } from 'lit-html';
import { context } from '../context';
import { pubsub } from '../pubsub';
import { __ } from '../translate';
import { BaseView, type BaseViewOptions } from './BaseView';
import './RetryView.css';

export interface RetryViewOptions extends BaseViewOptions {
  /** Says what could not be loaded. What to do follows it. */
  text: string;
  /** Loads it anew. The shopper has asked for it, or the connection has returned. */
  retry(isAsked: boolean): void;
}

/**
 * Stands in place of what could not be loaded, and tries again: when the shopper asks for it, or by
 * itself when the connection returns. It does so once. Whoever fails again makes a new one.
 */
export class RetryView extends BaseView {
  declare options: RetryViewOptions;
  private isRetrying = false;

  constructor(options: RetryViewOptions) {
    super(options);
    this.listenTo(context.network, 'online', this.retry);
  }

  protected kitClass() {
    return 'ui-retry-view';
  }

  onRender() {
    const retryScreen = html`
      <p role="status">${this.options.text} ${__('Controlla la connessione e riprova.')}</p>
      <button class="other-action" ?disabled=${this.isRetrying} @click=${() => this.retry(true)}>
        ${__('Riprova')}
      </button>`;
    this.renderTemplate(retryScreen);
  }

  retry(isAsked = false) {
    if (this.isRetrying) return;
    this.isRetrying = true;
    this.render();
    if (isAsked) pubsub.trigger('notify:over'); // it told of the failure
    this.options.retry(isAsked);
  }
}
