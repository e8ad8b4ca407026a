/*
 * Wraps the cookie notice in a modal and sees to it that closing without an answer is recorded
 * too. The event "onetrustmodalclose" marks an answer and closes the modal. When "pop" arrives
 * without that mark, "BANNER_CLOSE" is saved.
 */
import { context, pubsub } from '#framework';
import type { BannerData } from '#platform';
import { PageModalView, type PageModalViewOptions } from '#shell';
import { saveConsent } from '../models/onetrust';
import { OneTrustBannerPage } from './OneTrustBannerPage';
import './OneTrustModalView.css';

declare module '../../../framework/pubsub' {
  interface AppEvents {
    /** The shopper has chosen. */
    onetrustmodalclose: [];
  }
}

interface OneTrustModalViewOptions extends Omit<PageModalViewOptions, 'createPage'> {
  bannerData: BannerData;
}

/** Asks about cookies. Whoever closes it agrees to nothing more. */
export class OneTrustModalView extends PageModalView {
  constructor({ bannerData, ...options }: OneTrustModalViewOptions) {
    super({ ...options, createPage: place => new OneTrustBannerPage({ ...place, bannerData }) });
    let hasChosen = false;
    this.listenTo(pubsub, 'onetrustmodalclose', () => {
      // Must be set before `close`: if "pop" came first, the answer just given would be followed
      // by "BANNER_CLOSE".
      hasChosen = true;
      this.close();
    });
    this.once('pop', () => {
      if (!hasChosen) saveConsent('BANNER_CLOSE');
    });
  }

  /** Calls back with false once the dialog has closed. */
  static showModal(
    options: OneTrustModalViewOptions,
    callback: (answer: false) => void = () => {},
  ) {
    const modal = new OneTrustModalView(options);
    // Listens before the modal is pushed. The callback gets false whatever the shopper chose, so
    // it tells only that the dialog is gone.
    modal.once('pop', () => callback(false));
    (options.viewstack ?? context.viewstack).pushView(modal, { animated: true });
    return modal;
  }

  addClass() {
    return 'one-trust-modal';
  }
}
