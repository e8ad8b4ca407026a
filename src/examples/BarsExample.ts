/*
 * Shows how the navigation bar changes from page to page. BarsView makes two tabs, each starting
 * with a BarPage, and the button on a page pushes another BarPage onto the same stack.
 */
import { html } from 'lit-html';
import { OsBarView, PageView, type PageViewOptions, TabBarView } from '#framework';
import { AppNavigationView } from '#shell';
import type { Example } from './Example';
import './PagesExample.css';

const colors = ['#f9f9f9', '#4facd1', '#b571c8', '#ff707f'];

/** A page whose bar takes the next colour. */
class BarPage extends PageView {
  constructor(options: PageViewOptions) {
    super(options);
    // Counted before this page is pushed, so the first page has level 0 and hides the back button.
    // Level 5 takes colour 5 % 4 = 1, the second in the list, and a title that starts with 'Pagina
    // 6'.
    const level = this.viewstack.size();
    this.barColor = colors[level % colors.length]!;
    const bar = new OsBarView({
      state: this.state,
      left: html`<i class="icon-arrow-left" aria-label="Indietro"></i>`,
      center: level ? `Pagina ${level + 1} con un titolo lungo` : 'Prima pagina',
      right: html`<button>Salva</button>`,
      hideBackButton: level === 0,
    });
    this.addSubView('navigationBar', bar);
  }

  addClass() {
    return 'example-page';
  }

  onRender() {
    const push = () =>
      this.viewstack.pushView(new BarPage({ state: this.state }), { animated: true });
    this.renderTemplate(html`<button @click=${push}>Apri un'altra pagina</button>`);
  }
}

class BarsView extends TabBarView {
  constructor() {
    const openFirstPage = () => {
      const state = this.getActiveState()!;
      const page = new BarPage({ state, animated: false, swipeBack: false });
      page.viewstack.pushView(page);
    };
    super({
      tabs: [
        { route: 'home', icon: 'icon-zelvaro', label: 'Home', action: openFirstPage },
        { route: 'search', icon: 'icon-search', label: 'Cerca', action: openFirstPage },
      ],
      navigationClass: AppNavigationView,
    });
    // Has to follow super: opening the first page runs openFirstPage, which reads this, and that
    // isn't allowed before super has returned.
    this.navigate('home');
  }
}

export const barsExample: Example = {
  title: 'OsBarView',
  create: () => new BarsView(),
};
