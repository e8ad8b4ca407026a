import { context } from '#framework';
import { PageModalView, type PageModalViewOptions } from '../modals/PageModalView';
import { StaticPage } from './StaticPage';

export interface StaticModalOptions extends Omit<PageModalViewOptions, 'createPage'> {
  /** Names the page in the CMS. */
  key: string;
  title?: string;
}

/** A page of the CMS in a dialog. */
export class StaticModal extends PageModalView {
  constructor({ key, title, ...options }: StaticModalOptions) {
    super({ ...options, createPage: place => new StaticPage({ ...place, key, title }) });
  }

  /** Calls back with false once the dialog has closed. */
  static showModal(options: StaticModalOptions, callback?: (answer: false) => void) {
    const modal = new StaticModal(options);
    if (callback) modal.once('pop', () => callback(false));
    context.viewstack.pushView(modal, { animated: true });
  }

  addClass() {
    return 'static-modal';
  }
}
