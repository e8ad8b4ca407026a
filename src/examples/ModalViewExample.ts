/*
 * Opens two kinds of modal from a root page: a question with two buttons, and a dialog that holds
 * a stack of pages. In the second, closing starts in the page's bar and travels by events to the
 * modal, so the page needn't know what contains it.
 */
import { html } from 'lit-html';
import { context, ModalView, NavigationModalView, OsBarView, PageView, pubsub } from '#framework';
import type { Example } from './Example';
import { RootStackView } from './RootStackView';
import './PagesExample.css';

class QuestionModal extends ModalView {
  constructor() {
    super({ buttons: { cancel: 'Annulla', confirm: 'Elimina' } });
  }

  onRender(rendered: boolean) {
    super.onRender(rendered);
    this.renderTemplate(
      html`<p class="example-page">Sei sicuro di voler eliminare?</p>`,
      this.content,
    );
  }

  onConfirm() {
    pubsub.trigger('notify', 'Eliminato');
    this.close();
  }

  onCancel() {
    this.close();
  }
}

class FiltersPage extends PageView {
  /**
   * The automatic pop is turned off because the left button has to close the whole dialog, which
   * the leftClick listener below takes care of.
   */
  private bar = new OsBarView({
    state: this.state,
    left: html`<i class="icon-close" aria-label="Chiudi"></i>`,
    center: 'Filtri',
    popViewOnBackButton: false,
  });

  addClass() {
    return 'example-page';
  }

  getNavigationBar() {
    return this.bar;
  }

  onRender() {
    this.listenTo(this.bar, 'leftClick', () => this.trigger('close'));
    this.renderTemplate('Nessun filtro');
  }
}

class FiltersModal extends NavigationModalView {
  constructor() {
    super({ buttons: { reset: 'Reset filtri', confirm: 'Mostra' } });
  }

  onRender(rendered: boolean) {
    super.onRender(rendered);
    // Without this return, rendering again would push a second filters page.
    if (rendered) return;
    const page = new FiltersPage({ state: this.state, animated: false, swipeBack: false });
    // Passed without an arrow function, since Backbone's listenTo calls the handler with the
    // listening object as this.
    this.listenTo(page, 'close', this.onClose);
    page.viewstack.pushView(page);
  }

  onConfirm() {
    this.close();
  }
}

const open = (modal: ModalView) => context.viewstack.pushView(modal, { animated: true });

export const modalViewExample: Example = {
  title: 'ModalView',
  create: () =>
    new RootStackView({
      Domanda: () => open(new QuestionModal()),
      'Dialogo con pagine': () => open(new FiltersModal()),
    }),
};
