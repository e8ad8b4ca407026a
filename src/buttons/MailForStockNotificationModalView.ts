/*
 * Shows a dialog with a one-field e-mail form and sends the address for one product. A submit of
 * the form runs `onConfirm`, which checks the trimmed text with `findProblem` and either shows the
 * problem in the form or starts `send`. The two share `isSending`: it is true while a request is
 * open, and `onConfirm` does nothing meanwhile. A success closes the dialog, and a failure leaves
 * it open for another try.
 */
import { html } from 'lit-html';
import { __, askForAnswer, context, ModalView, pubsub } from '#framework';
import { isEmail, OneFieldForm, report, whileBusy } from '#shell';
import type { Product } from '../features/catalogue/models/Product';
import './MailForStockNotificationModalView.css';

declare module '../shell/screens' {
  interface Screens {
    /** Asks for the e-mail address to write to when the product is back. */
    requestMailForStockNotification(product: Product): void;
  }
}

interface Request {
  form: HTMLElement;
  onClose(): void;
}

const request = ({ form, onClose }: Request) => html`
  <h2>${__('Notifica disponibilità')}</h2>
  <button class="close" aria-label=${__('Chiudi')} @click=${onClose}>
    <i class="icon-close"></i>
  </button>
  ${form}`;

/** Asks for the e-mail address to write to when a product is back. Nobody has to sign in for that. */
export class MailForStockNotificationModalView extends ModalView<Product> {
  /**
   * Only a type for the inherited field: `declare` emits no code, so it can't overwrite what
   * `super` has set.
   */
  declare model: Product;

  private form = new OneFieldForm({
    field: 'email',
    type: 'email',
    label: __('Inserisci un indirizzo e-mail'),
    placeholder: __('La tua e-mail'),
    autocomplete: 'email',
  });
  private isSending = false;

  static requestMailForStockNotificationModalView(model: Product) {
    context.viewstack.pushView(new MailForStockNotificationModalView({ model }));
  }

  constructor(options: { model: Product }) {
    super({ ...options, buttons: { confirm: __('Attiva notifica') } });
    this.addSubView('form', this.form);
    this.listenTo(this.form, 'submit', this.onConfirm);
  }

  addClass() {
    return 'mail-notification-modal';
  }

  onRender(rendered: boolean) {
    super.onRender(rendered);
    // The content is built once. Later drawings leave the form's element, and so the typed text,
    // where it is.
    if (rendered) return;
    this.el.ariaLabel = __('Notifica disponibilità');
    this.renderTemplate(request({ form: this.form.el, onClose: () => this.close() }), this.content);
    this.form.render();
  }

  async onConfirm() {
    if (this.isSending) return;
    const { model, form } = this;
    const email = form.field.getValue().trim();
    const problem = findProblem(email);
    if (problem) form.showError(problem);
    // `send` is started before the report but awaited after it, so the report doesn't wait for the
    // answer. It goes out for a refused address too.
    const sending = problem ? undefined : this.send(email);
    report('select_content', {
      content_type: 'availability_notification',
      item_id: model.get('code'),
    });
    await sending;
  }

  /** Goes at once, as it came. */
  close() {
    this.viewstack.popView(this);
  }

  /** After a failure the dialog stays, with what was typed. */
  private async send(email: string) {
    const { model } = this;
    this.isSending = true;
    const answer = await whileBusy(
      askForAnswer<object | null>(handlers =>
        model.save(
          { productCode: model.get('code'), email },
          { customAction: 'stockNotification', ...handlers },
        ),
      ),
    );
    this.isSending = false;
    // `undefined` means failure. A `null` answer is a success without a notice, and listeners then
    // get `undefined`.
    if (answer === undefined) return;
    pubsub.trigger('notify', answer ?? undefined);
    this.close();
    report('notifyAvailability', {
      actionField: { screenName: model.toAnalyticsUrl() },
      products: [model.toAnalytics()],
    });
  }
}

function findProblem(email: string) {
  if (!email) return __("L'indirizzo e-mail è obbligatorio.");
  return isEmail(email) ? undefined : __("L'indirizzo e-mail inserito non è valido.");
}
