/*
 * Lets a button start the loading screen and end it two seconds later by hiding it, or with
 * success or an error. The page owns its own loading screen and draws it after the buttons.
 */
import { html } from 'lit-html';
import { BaseView } from '#framework';
import { LoadingScreenView } from '#shell';
import type { Example } from './Example';
import './PagesExample.css';

class LoadingScreenPage extends BaseView {
  private loadingScreen = new LoadingScreenView();

  addClass() {
    return 'example-page';
  }

  onRender() {
    const { loadingScreen } = this;
    // The argument is the name of the method that ends the wait, so it must exist on
    // LoadingScreenView.
    const work = (end: 'hide' | 'success' | 'error') => {
      loadingScreen.show();
      setTimeout(() => loadingScreen[end](), 2000);
    };
    this.renderTemplate(
      html`
        <button @click=${() => work('hide')}>Carica</button>
        <button @click=${() => work('success')}>Carica con successo</button>
        <button @click=${() => work('error')}>Carica con errore</button>
        ${loadingScreen.el}`,
    );
    this.addSubView('loadingScreen', loadingScreen);
    loadingScreen.render();
  }
}

export const loadingScreenExample: Example = {
  title: 'LoadingScreenView',
  create: () => new LoadingScreenPage(),
};
