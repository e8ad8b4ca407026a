import { __, type PageViewOptions } from '#framework';
import { createPageBar } from '#shell';
import { FormPage } from './FormPage';
import { FormPassForgottenView } from './FormPassForgottenView';

interface PassForgottenPageOptions extends PageViewOptions {
  /** The address to begin with. */
  userName?: string;
}

/** Has a mail sent to a shopper who has forgotten the password. */
export class PassForgottenPage extends FormPage {
  constructor({ userName, ...options }: PassForgottenPageOptions) {
    super(options);
    this.addSubView('navigationBar', createPageBar(this, { center: __('Recupero password') }));
    const form = new FormPassForgottenView({ userName });
    this.addSubView('form', form);
    this.listenTo(form, 'sent', this.close);
  }

  // It leaves at once, without the movement of other pages.
  onBeforePop() {}

  getAnimationPopDuration() {
    return 0;
  }
}
