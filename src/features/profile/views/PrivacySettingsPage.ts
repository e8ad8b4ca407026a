/*
 * Loads the consents before it shows the form for them. Until the reading ends the page is blank,
 * and then it shows either the form or a retry view that starts the same reading again. Saving is
 * enabled by an edit in the form, so it has to wait for a successful reading.
 */
import { nothing } from 'lit-html';
import { __, ask, type BaseView, pubsub } from '#framework';
import { createRetry, report, whileBusy } from '#shell';
import type { Privacy } from '../models/Privacy';
import type { EditorPageOptions } from './EditorPage';
import { FormPrivacySettingsView } from './FormPrivacySettingsView';
import { RecordEditorPage } from './RecordEditorPage';

/** Shows the shopper's consents as the server has them, and changes them. */
export class PrivacySettingsPage extends RecordEditorPage<Privacy> {
  declare model: Privacy;

  /** The form, once the consents are there: to save without them would withdraw them. */
  private content?: BaseView;

  constructor(options: EditorPageOptions<Privacy>) {
    super(options, __('Gestisci la tua Privacy '));
    const form = new FormPrivacySettingsView({ state: this.state, model: this.model });
    this.addSubView('form', form);
    this.listenTo(form, 'form-edit', this.enableSave);
    this.read();
    report('screenView', { screenType: 'profile', screenName: 'users/edit/privacy-settings' });
  }

  onRender() {
    this.renderTemplate(this.content?.el ?? nothing);
  }

  protected async onSaved() {
    // The notice comes last, so it does not appear if this step fails.
    await this.takeOver();
    pubsub.trigger('notify', __('Aggiornamento della privacy avvenuto con successo'));
  }

  private async read() {
    const network = 'user:privacy';
    const isRead = await whileBusy(ask(handlers => this.model.fetch({ network, ...handlers })));
    // The shopper may have left the page during the reading.
    if (this.destroyed) return;
    // Clears the view of an earlier failure, so that another failure can add a new one under the
    // same name.
    this.removeSubView('retry');
    if (!isRead)
      this.addSubView(
        'retry',
        createRetry(() => this.read()),
      );
    this.content = this.getSubView<BaseView>(isRead ? 'form' : 'retry')!.render();
    this.render();
  }
}
