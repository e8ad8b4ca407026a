import { html } from 'lit-html';
import { context, OsBarView, type PageView } from '#framework';
import { AccessibilityAriaLabelsValuesEnum } from '../utils/AccessibilityAriaLabelsValuesEnum';
import { AppSearchBarView, type AppSearchBarViewOptions } from './AppSearchBarView';

export interface PageBarOptions extends AppSearchBarViewOptions {
  addClass?: string;
  /** A page in the layout "large" or "modal" closes its dialog; any other one goes back. */
  layout?: string;
  /** Holds the quick search. */
  hasSearch?: boolean;
}

/** The standard bar of a page: the way out on the left, and whatever else the options say. */
export function createPageBar(
  page: PageView,
  { addClass = '', layout, hasSearch, ...options }: PageBarOptions,
) {
  const canClose = layout === 'large' || layout === 'modal';
  const Bar = hasSearch ? AppSearchBarView : OsBarView;
  return new Bar({
    state: page.state,
    viewstack: canClose ? (page.state?.get('dialogs') ?? context.viewstack) : page.viewstack,
    left: canClose
      ? html`<i class="icon-close" aria-label="Chiudi"></i>`
      : html`<i class="nvt-icon-arrow-back" aria-label=${AccessibilityAriaLabelsValuesEnum.BACK_BUTTON}></i>`,
    ...options,
    addClass: `${canClose ? 'form-bar' : 'page-bar'} back-bar ${addClass}`,
  });
}
