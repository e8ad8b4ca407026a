import { html } from 'lit-html';
import { __ } from '#framework';
import { openOutside } from '#shell';
import { ProductDetailPage, type ProductDetailPageOptions } from './ProductDetailPage';
import './FlixMediaPage.css';

/** The maker's own presentation. It comes from another company, and can't lead the app away. */
export class FlixMediaPage extends ProductDetailPage {
  constructor(options: ProductDetailPageOptions) {
    super(options, __('Informazioni prodotto'));
  }

  addClass() {
    return 'flixmedia-page';
  }

  protected getContent() {
    const address = this.model.getFlixmediaUrl();
    if (!address) return undefined;
    return html`
      <i class="icon-zelvaro" role="img" aria-label=${__('Caricamento in corso')}></i>
      <iframe
        src=${address}
        title=${__('Informazioni prodotto')}
        sandbox="allow-scripts allow-same-origin allow-popups allow-popups-to-escape-sandbox"
        @load=${(event: Event) => this.onLoadIframe(event)}
      ></iframe>`;
  }

  /** Android shows no PDF in a frame. The links of a foreign page are out of reach. */
  onLoadIframe({ currentTarget }: Event) {
    const frame = currentTarget as HTMLIFrameElement;
    frame.classList.add('loaded');
    if (!this.isAndroid) return;
    for (const link of frame.contentDocument?.querySelectorAll('a') ?? []) {
      link.addEventListener('click', event => {
        event.preventDefault();
        const isSafe = link.protocol === 'https:' || link.origin === location.origin;
        if (isSafe && link.pathname.endsWith('.pdf')) openOutside(link.href);
      });
    }
  }
}
