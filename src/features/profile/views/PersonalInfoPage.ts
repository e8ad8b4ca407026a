import { __, ask, type FormView, type FormViewOptions, type Model, pubsub } from '#framework';
import { report } from '#shell';
import type { User } from '../../account/models/User';
import type { ZelvaroCard } from '../../loyalty/models/ZelvaroCard';
import type { EditorPageOptions } from './EditorPage';
import { FormPersonalInfoView } from './FormPersonalInfoView';
import { RecordEditorPage } from './RecordEditorPage';

/** What the form of a card request shows beside the personal data. */
interface CardFormOptions {
  showInterestAreas?: boolean;
  showPrivacyAreas?: boolean;
  /** A button of its own, which triggers "save" on the form. */
  showBottomSaveButton?: boolean;
}

/** It triggers "onblur-focus-out" with the event when a field is left. */
type CardForm = new (options: FormViewOptions<ZelvaroCard> & CardFormOptions) => FormView;

interface PersonalInfoPageOptions extends EditorPageOptions<Model>, CardFormOptions {
  /** The signed-in shopper. */
  originalModel: User;
  /** The first page of a dialog, which closes on "close". */
  isModal?: boolean;
  /** The form that asks for a loyalty card: `model` is the request. */
  requestZelvaroCard?: CardForm;
}

/** Edits who the shopper is, or asks for a loyalty card with that. Triggers "saved". */
export class PersonalInfoPage extends RecordEditorPage {
  declare options: PersonalInfoPageOptions;

  private form: FormView;

  constructor(options: PersonalInfoPageOptions) {
    const { isModal, requestZelvaroCard: Form = FormPersonalInfoView } = options;
    const { showInterestAreas, showPrivacyAreas, showBottomSaveButton } = options;
    if (isModal) {
      super(options, __('Richiedi la tua Zelvaro Card'), { layout: 'modal', right: undefined });
      this.listenTo(this.getNavigationBar()!, 'leftClick', () => this.trigger('close'));
    } else {
      super(options, __('Dati personali'));
    }
    this.form = new Form({
      state: this.state,
      model: this.model as User & ZelvaroCard,
      showInterestAreas,
      showPrivacyAreas,
      showBottomSaveButton,
    });
    this.addSubView('form', this.form);
    this.listenTo(this.form, 'form-edit', this.enableSave);
    this.listenTo(this.form, 'onblur-focus-out', this.onFocusOutFromTextField);
    if (showBottomSaveButton) this.listenTo(this.form, 'save', this.onSave);
    report('screenView', { screenType: 'profile', screenName: 'users/edit/personal-info-page' });
  }

  /** Says what is wrong with the field that was left. */
  async onFocusOutFromTextField({ target }: FocusEvent) {
    const { field } = (target as HTMLElement).dataset;
    // A message moves what lies below: the tap that has taken the focus must arrive first.
    await new Promise(resolve => setTimeout(resolve, 200));
    const values = this.form.getFieldsValue();
    const [error] = (this.model as Model as ZelvaroCard).validateSingleField(values, field!) ?? [];
    if (error) this.form.invalidateField(error.field, error.message);
  }

  protected async onSaved(answer: object) {
    if (this.options.requestZelvaroCard) await this.onRequested(answer);
    else await super.onSaved(answer);
    this.trigger('saved');
  }

  /** The card belongs to the shopper, who is read anew. */
  private async onRequested(answer: object) {
    const { originalModel } = this.options;
    const message = __('La richiesta della Zelvaro Card è stata accettata!');
    try {
      await ask(handlers => originalModel.fetch({ network: 'user:card', ...handlers }));
      pubsub.trigger('notify', { message, ...answer });
    } catch (failure) {
      pubsub.trigger('error', failure as Error);
    }
  }
}
