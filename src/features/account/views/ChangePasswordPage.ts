/*
 * Lets the signed-in shopper change the password from a page with a save button in its bar. The
 * form fills and checks a separate password model and sends it, and only after a success does the
 * page copy the server's answer to the user. What follows depends on the device: a phone closes
 * the page after any answer, a tablet keeps it open for another try.
 */
import { __, context, type PageViewOptions } from '#framework';
import { credentialStore } from '#platform';
import { createPageBar, report } from '#shell';
import type { Password } from '../models/Password';
import type { User } from '../models/User';
import { FormChangePasswordView } from './FormChangePasswordView';
import { FormPage } from './FormPage';

interface ChangePasswordPageOptions extends PageViewOptions<Password> {
  model: Password;
  /** The signed-in shopper. */
  originalModel: User;
}

/** Changes the password of the signed-in shopper. */
export class ChangePasswordPage extends FormPage {
  declare model: Password;

  private user: User;
  private form: FormChangePasswordView;
  private saveButton = document.createElement('button');
  /**
   * Whether the last request succeeded. It lets a further press without edits close the page on a
   * tablet.
   */
  private isSaved = false;

  constructor({ originalModel, ...options }: ChangePasswordPageOptions) {
    super(options);
    this.user = originalModel;
    this.saveButton.textContent = __('Salva');
    this.saveButton.disabled = true;
    const bar = createPageBar(this, {
      center: __('Cambia password'),
      right: this.saveButton,
    });
    this.addSubView('navigationBar', bar);
    this.listenTo(bar, 'rightClick', this.onSave);

    // With a made-up password in the store the form shows no field for the old one and sends this
    // value instead.
    const currentPassword = credentialStore.get('user_temp_password');
    this.form = new FormChangePasswordView({ model: this.model, currentPassword });
    this.addSubView('form', this.form);
    this.listenTo(this.form, 'form-edit', () => {
      this.saveButton.disabled = false;
    });
    report('screenView', { screenType: 'profile', screenName: 'users/edit/change-password' });
  }

  private async onSave() {
    // The click arrives as an event of the bar, so the state of the button is checked here too.
    if (this.saveButton.disabled) return;
    this.closeKeyboard();
    if (!this.form.takeValues()) return;
    // Has to follow takeValues, which puts the current entries into the model: only then does
    // hasChanged tell whether there is something new to send.
    if (this.isSaved && !this.model.hasChanged()) return this.close();

    this.isSaved = await this.form.save();
    if (this.isSaved) this.onSaved();
    if (!this.isTablet) this.closeWithOverlay();
  }

  /** What the server has answered about the shopper stands in the model. */
  private onSaved() {
    // The three passwords are taken out so that they don't end up among the user's attributes.
    const {
      currentPassword: _current,
      newPassword: _new,
      checkNewPassword: _check,
      ...answer
    } = this.model.attributes;
    this.user.set(answer);
    report('requestChangePassword', {
      passwordPage: 'change_password_page',
      passwordRequest: 'request_change_password',
      pwdUserTypeFromMenu: true,
    });
  }

  /** A quick answer comes before the overlay. */
  private closeWithOverlay() {
    const { loadingScreen } = context;
    if (loadingScreen.isVisible()) {
      // While the overlay is visible, the page waits for its animation to end before it closes.
      this.listenToOnce(loadingScreen, 'screenAnimationEnd', this.close);
    } else {
      this.close();
    }
  }
}
