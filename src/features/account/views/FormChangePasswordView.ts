import {
  __,
  askForAnswer,
  type FormValues,
  FormView,
  type FormViewOptions,
  pubsub,
  TextField,
} from '#framework';
import { credentialStore } from '#platform';
import { whileBusy } from '#shell';
import type { Password } from '../models/Password';

interface FormChangePasswordViewOptions extends FormViewOptions<Password> {
  model: Password;
  /** Takes the place of its field. */
  currentPassword?: string;
  labelCurrentPassword?: string;
  labelNewPassword?: string;
  labelCheckNewPassword?: string;
}

/** Triggers "form-edit" at every edit, and "submit" with the values when the keyboard sends it. */
export class FormChangePasswordView extends FormView<Password> {
  declare options: FormChangePasswordViewOptions;

  constructor(options: FormChangePasswordViewOptions) {
    super({
      labelCurrentPassword: __('Vecchia password'),
      labelNewPassword: __('Nuova password'),
      labelCheckNewPassword: __('Conferma password'),
      ...options,
    });
  }

  onRender(rendered: boolean) {
    if (rendered) return;
    const { currentPassword, labelCurrentPassword, labelNewPassword, labelCheckNewPassword } =
      this.options;
    if (!currentPassword) this.addField('currentPassword', labelCurrentPassword!);
    this.addField('newPassword', labelNewPassword!);
    this.addField('checkNewPassword', labelCheckNewPassword!);
  }

  onAfterGetFieldsValue(values: FormValues): FormValues {
    const { currentPassword } = this.options;
    return currentPassword ? { ...values, currentPassword } : values;
  }

  onInputChange(event: Event) {
    super.onInputChange(event);
    this.clearSettledMarks();
    this.trigger('form-edit');
  }

  onSubmit(values: FormValues) {
    this.trigger('submit', values);
  }

  /** Two passwords that differ are both marked, and an edit of one of them settles both. */
  private clearSettledMarks() {
    const errors = this.model.validate(this.getFieldsValue()) ?? [];
    for (const name of ['newPassword', 'checkNewPassword']) {
      if (!errors.some(({ field }) => field === name)) this.clearMark(name);
    }
  }

  /** Hands what was entered to the model, and tells whether it can be sent. */
  takeValues() {
    this.model.set(this.getFieldsValue());
    return this.model.isValid();
  }

  /** Sends the model, and tells whether the server has taken the new password. */
  async save() {
    const loss = __('la password non è cambiata');
    return (await whileBusy(this.send(), { loss })) ?? false;
  }

  private async send() {
    const answer = await askForAnswer<object | null>(handlers => this.model.save(null, handlers));
    credentialStore.set({ user_temp_password: undefined });
    pubsub.trigger('notify', answer ?? __('La tua password è stata modificata'));
    return true;
  }

  private addField(field: string, label: string) {
    const view = new TextField({
      field,
      label,
      type: 'password',
      autocomplete: field === 'currentPassword' ? 'current-password' : 'new-password',
      addClass: 'required',
      invalid: true,
    });
    this.addSubView(field, view);
    this.el.append(view.render().el);
  }
}
