/*
 * Loads a short text, draws it above a closing button and follows its links. The first render
 * starts load(), which asks the subclass for the text through loadText(). A text is cleaned and
 * drawn; without one a retry takes its place and calls load() again.
 */
import { html } from 'lit-html';
import { __, device, type IosBarView, PageView, type PageViewOptions } from '#framework';
import { openOutside, openUrlOrAppActionUrl } from '../../links';
import { cleanHtml } from '../../utils/cleanHtml';
import { createPageBar } from '../createPageBar';
import { createRetry } from './createRetry';
import './serverTexts.css';

export interface InformationPageOptions extends PageViewOptions {
  /** The place of the app that asks, such as "CHECKOUT". */
  origin: string;
  layout?: string;
}

const information = (content: Node, onUnderstood: () => void) => html`
  <div class="content">${content}</div>
  <button class="understood-button" @click=${onUnderstood}>
    <span class="button-text">${__('Ho capito, grazie')}</span>
  </button>`;

/** A short text from the server, with a button that closes it. */
export abstract class InformationPage extends PageView {
  declare options: InformationPageOptions;

  protected bar: IosBarView;

  constructor(options: InformationPageOptions, title: string) {
    super(options);
    // Runs before the fields of a subclass are set, so addClass() must not depend on them.
    // "delivery-info-modal-page" gives "delivery-info-modal-page-bar".
    const addClass = `${this.addClass()}-bar`;
    this.bar = createPageBar(this, { layout: options.layout, addClass, center: title });
    this.addSubView('navigationBar', this.bar);
    this.addEvents({ 'click .content [href]': 'linkClicked' });
  }

  protected kitClass() {
    return 'ui-page information-page';
  }

  onRender(rendered: boolean) {
    // Later renders must not send the request again.
    if (!rendered) this.load();
  }

  understoodClicked() {
    this.close();
  }

  linkClicked(event: Event) {
    event.preventDefault();
    // currentTarget is the link even when the tap hits an element inside it. The attribute keeps
    // the address as written, such as "/online/faq", where the href property would resolve it
    // against the app's own address.
    const address = (event.currentTarget as HTMLElement).getAttribute('href')!;
    if (device.isIos()) openOutside(address);
    else openUrlOrAppActionUrl(address, { state: this.state });
  }

  /** Calls back with nothing when there is no text. */
  protected abstract loadText(callback: (text?: string) => void): void;

  protected async readText(text: string) {
    const content = await cleanHtml(text);
    // On the web site the text stands in a dialog, which comes with it.
    for (const part of content.querySelectorAll('.panel-modal__title, .panel-modal__buttons')) {
      part.remove();
    }
    return content;
  }

  private load() {
    this.loadText(async text => {
      // The answer may arrive after the page has been closed.
      if (this.destroyed) return;
      this.removeSubView('retry');
      // An empty text counts as none. The retry stands inside the content, so the closing button
      // remains below it.
      const content = text ? await this.readText(text) : this.addRetry();
      this.renderTemplate(information(content, () => this.understoodClicked()));
    });
  }

  private addRetry() {
    const retry = createRetry(() => this.load());
    this.addSubView('retry', retry);
    return retry.render().el;
  }
}
