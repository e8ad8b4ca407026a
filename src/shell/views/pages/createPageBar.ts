import { html } from 'lit-html';
import { __, type BarContent, context, IosBarView, type PageView } from '../../../framework';

interface PageBarOptions {
  /** A page in the layout "large" or "modal" can be closed; in any other one can go back. */
  layout?: string;
  addClass: string;
  title: BarContent;
}

/** The bar of a page that stands in a dialog here and in a tab there. */
export function createPageBar(page: PageView, { layout, addClass, title }: PageBarOptions) {
  const canClose = layout === 'large' || layout === 'modal';
  return new IosBarView({
    state: page.state,
    viewstack: canClose ? context.viewstack : page.viewstack,
    addClass: `${canClose ? 'form-bar' : 'page-bar'} back-bar ${addClass}`,
    left: canClose
      ? html`<i class="icon-close" aria-label=${__('Chiudi')}></i>`
      : html`<i class="nvt-icon-arrow-back" aria-label=${__('Torna indietro')}></i>`,
    center: title,
  });
}
