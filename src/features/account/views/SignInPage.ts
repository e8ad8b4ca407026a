import { __, type PageViewOptions } from '#framework';
import { createPageBar } from '#shell';
import { FormPage } from './FormPage';
import { SignInView } from './SignInView';

interface SignInPageOptions extends PageViewOptions {
  /** Opens the form for new shoppers at once. */
  registration?: boolean;
}

/** The first page of the sign-in dialog. Triggers "close" with the tap on its close button. */
export class SignInPage extends FormPage {
  constructor({ registration, ...options }: SignInPageOptions) {
    super(options);
    const bar = createPageBar(this, {
      layout: 'modal',
      center: __('Accedi'),
      popViewOnBackButton: false, // the whole dialog goes
    });
    this.addSubView('navigationBar', bar);
    this.listenTo(bar, 'leftClick', event => {
      this.trigger('close', event);
      this.state!.trigger('close', event);
    });
    this.addSubView('form', new SignInView({ state: this.state, registration }));
  }
}
