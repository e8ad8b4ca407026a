import { html } from 'lit-html';
import { __, AppView, style } from '#framework';
import { statusbar } from '#shell';

const searchBar = () => html`
  <i class="icon-zelvaro"></i>
  <span>${__('Cosa stai cercando?')}</span>
  <i class="icon-search"></i>`;

/**
 * A bar that slides in from the top and asks what the shopper looks for. Its namesake in the
 * catalogue is the bar of the search tab. Agreed names, both.
 */
export class SearchBarView extends AppView {
  private visible = false;
  private height = 0;

  addClass() {
    return 'search-bar';
  }

  onRender(rendered: boolean) {
    if (rendered) return;
    this.renderTemplate(searchBar());
    this.height = this.el.offsetHeight;
    this.el.addEventListener('transitionend', () => this.styleStatusBar());
  }

  isVisible() {
    return this.visible;
  }

  show() {
    this.visible = true;
    style.translate3d(this.el, 0, 0, 0);
  }

  hide() {
    this.visible = false;
    style.translate3d(this.el, 0, -this.height, 0);
    statusbar.styleLightContent();
  }

  private styleStatusBar() {
    if (this.visible) statusbar.styleDefault();
    else statusbar.styleLightContent();
  }
}
