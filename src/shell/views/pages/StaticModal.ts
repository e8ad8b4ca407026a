import { context, NavigationModalView, type NavigationModalViewOptions } from '../../../framework';
import { AppNavigationView } from '../AppNavigationView';
import { StaticPage } from './StaticPage';

export interface StaticModalOptions extends NavigationModalViewOptions {
  /** Names the page in the CMS. */
  key: string;
  title?: string;
}

/** A page of the CMS in a dialog. */
export class StaticModal extends NavigationModalView {
  declare options: StaticModalOptions;

  /** Calls back with false once the dialog has closed. */
  static showModal(options: StaticModalOptions, callback?: (answer: false) => void) {
    const modal = new StaticModal({ navigationViewClass: AppNavigationView, ...options });
    if (callback) modal.once('pop', () => callback(false));
    context.viewstack.pushView(modal, { animated: true });
  }

  addClass() {
    return 'static-modal';
  }

  onRender(rendered: boolean) {
    super.onRender(rendered);
    if (rendered) return;
    const { key, title } = this.options;
    const page = new StaticPage({
      state: this.state,
      key,
      title,
      layout: 'modal',
      swipeBack: false,
      animated: false,
    });
    page.viewstack.pushView(page);
    this.el.ariaLabelledByElements = [page.getNavigationBar().center];
  }
}
