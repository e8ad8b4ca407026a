/*
 * Holds the support form and sends it. The bar button and the form's own "submit" lead to the same
 * `onSave`, which fills the model that page and form share, validates it, saves it and closes the
 * page on success. After an invalid or failed try the page stays open.
 */
import { html } from 'lit-html';
import { __, ask, guardTaps, PageView, type PageViewOptions, pubsub } from '#framework';
import { createPageBar, report, whileBusy } from '#shell';
import { EmailSupport } from '../models/EmailSupport';
import { EmailSupportFormView } from './EmailSupportFormView';

/** Lets shoppers write to the customer service. */
export class EmailSupportPage extends PageView<EmailSupport> {
  protected barColor = 'C0';
  private form: EmailSupportFormView;

  constructor(options: PageViewOptions) {
    const model = new EmailSupport();
    super({ ...options, model });
    const { state } = this;
    const bar = createPageBar(this, {
      center: __('Invia una e-mail'),
      right: html`<button>${__('Invia')}</button>`,
    });
    this.form = new EmailSupportFormView({ state, model });
    this.addSubView('navigationBar', bar);
    this.addSubView('form', this.form);
    this.listenTo(bar, 'rightClick', this.onSave);
    this.listenTo(this.form, 'submit', this.onSave);
    report('screenView', { screenType: 'profile', screenName: 'email-support' });
  }

  addClass() {
    return 'profile-page overflow-scroll';
  }

  onRender(rendered: boolean) {
    if (!rendered) this.el.append(this.form.render().el);
  }

  /**
   * Fields are set right after `super()`, so this one exists when the constructor hands it to
   * `listenTo`, and as an arrow function it keeps its `this` there.
   */
  onSave = guardTaps(async () => {
    const { model } = this;
    this.closeKeyboard();
    model.clear({ silent: true }); // an earlier try may have told more
    model.set(this.form.getFieldsValue() as Record<string, string>);
    if (!model.isValid()) return;
    if (!(await whileBusy(ask(handlers => model.save(null, handlers))))) return;
    pubsub.trigger('notify', __('Richiesta inviata con successo!'));
    this.close();
  });
}
