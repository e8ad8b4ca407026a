import { __, type PageViewOptions } from '#framework';
import { createPageBar } from '#shell';
import { FormPage, type FormSignUpView } from '../../account';
import type { FormCompleteProfileView } from './FormCompleteProfileView';

export interface BeforePayPageOptions extends PageViewOptions {
  layout?: string;
}

/** A form on the way to a payment by wallet. Triggers the event of the form when that is through. */
export class BeforePayPage extends FormPage {
  constructor(
    { layout, ...options }: BeforePayPageOptions,
    private form: FormSignUpView | FormCompleteProfileView,
    event: string,
  ) {
    super(options);
    this.addSubView('navigationBar', createPageBar(this, { layout, center: __('Registrati') }));
    this.addSubView('form', form);
    this.listenTo(form, event, () => this.trigger(event));
  }

  /** Agreed name. */
  onBeforePay(callback: (error?: Error) => void) {
    callback(this.form.model!.isValid() ? undefined : new Error(__('Campi errati')));
  }
}
