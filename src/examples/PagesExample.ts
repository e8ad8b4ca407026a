/*
 * Shows a stack of pages that can push further pages of the same class, one button for each
 * animation. The pages share the stack's state, which is how a new page finds its place and
 * number.
 */
import { html } from 'lit-html';
import { OsBarView, type PageAnimation, PageView, type PageViewOptions } from '#framework';
import type { Example } from './Example';
import { StackView } from './StackView';
import './PagesExample.css';

const animations: PageAnimation[] = ['push_left', 'zoom_in', 'fade_up'];

const rows = Array.from({ length: 40 }, (_, index) => `Riga ${index + 1}`);

class ExamplePage extends PageView {
  constructor(options: PageViewOptions) {
    super(options);
    // The page isn't on the stack yet while it is being constructed, hence the added one: an empty
    // stack gives "Pagina 1" and hides the back button.
    const title = `Pagina ${this.viewstack.size() + 1}`;
    const bar = new OsBarView({
      state: this.state,
      left: html`<i class="icon-arrow-left" aria-label="Indietro"></i>`,
      center: title,
      hideBackButton: this.viewstack.size() === 0,
    });
    this.addSubView('navigationBar', bar);
  }

  addClass() {
    return 'example-page overflow-scroll';
  }

  onRender() {
    const push = (pageAnimation: PageAnimation) =>
      this.viewstack.pushView(new ExamplePage({ state: this.state, pageAnimation }), {
        animated: true,
      });
    this.renderTemplate(
      html`
        <p>${animations.map(name => html`<button @click=${() => push(name)}>${name}</button>`)}</p>
        <ul>${rows.map(row => html`<li>${row}</li>`)}</ul>`,
    );
  }
}

export const pagesExample: Example = {
  title: 'PageView',
  // The first page has nothing beneath it, so it appears without animation and can't be swiped
  // back.
  create: () =>
    new StackView(state => new ExamplePage({ state, animated: false, swipeBack: false })),
};
