/*
 * Opens the personal data page the way a loyalty card request uses it, once the shopper has signed
 * in. The page gets a CardRequest to edit, the user as the original model and CardForm as the form
 * to show. The form announces blur and submit as events and doesn't save anything itself. Saving
 * ends in CardRequest.sync, which answers without a server.
 */
import { html, render } from 'lit-html';
import {
  __,
  type Backbone,
  context,
  FormView,
  type FormViewOptions,
  Model,
  TextField,
} from '../framework';
import { InterestsView, PersonalInfoPage } from '../profile';
import { findErrors, openSignIn, PageModalView, type Place } from '../shell';
import type { ScreenExample } from './Example';

/** Stands in for the request of a loyalty card. */
class CardRequest extends Model {
  /**
   * A pair holds a field and either false or its message, so a name that is filled in contributes
   * false.
   */
  validate({ firstName, lastName }: { firstName?: string; lastName?: string }) {
    return findErrors([
      ['firstName', !firstName && 'Il nome deve essere specificato!'],
      ['lastName', !lastName && 'Il cognome deve essere specificato!'],
    ]);
  }

  /**
   * Runs the whole validation and keeps one field's errors. When only the last name is missing,
   * asking for firstName gives an empty list.
   */
  validateSingleField(values: object, field: string) {
    return this.validate(values)?.filter(error => error.field === field);
  }

  /**
   * Reports success after a second and sends no request. The empty object merely satisfies the
   * return type.
   */
  sync(_method: string, _request: this, { success }: Backbone.PersistenceOptions) {
    setTimeout(() => success?.(this, {}, {}), 1000);
    return {} as JQuery.jqXHR;
  }
}

class CardForm extends FormView {
  private interests = new InterestsView({ collection: context.collections.interests });

  constructor(options: FormViewOptions) {
    super(options);
    // Possible only after super returns, because that is when the interests field gets its view.
    this.addSubView('interests', this.interests);
  }

  addClass() {
    return 'profile-form';
  }

  onRender() {
    const names = { firstName: __('Nome'), lastName: __('Cognome') };
    const fields = Object.entries(names).map(([field, label]) => {
      return new TextField({ field, label, value: this.model.get(field), invalid: true });
    });
    for (const field of fields) this.addSubView(field.options.field, field.render());
    const content = html`
      ${fields.map(({ el }) => el)} ${this.interests.render().el}
      <button class="main-action">${__('Richiedi')}</button>`;
    render(content, this.el);
  }

  /**
   * The interests view isn't one of the text fields, so its selection is added here, joined with
   * commas: two choices a and b become "a,b".
   */
  onAfterGetFieldsValue(values: object) {
    return { ...values, interests: this.interests.getValue().join() };
  }

  /**
   * The base handling runs first, then the event is passed on to listeners outside the form.
   */
  onBlur(event: FocusEvent) {
    super.onBlur(event);
    this.trigger('onblur-focus-out', event);
  }

  onSubmit() {
    this.trigger('save');
  }
}

/** The personal data as they are asked for with a loyalty card. */
export const personalInfoExample: ScreenExample = {
  title: 'PersonalInfoPage',
  open: () =>
    openSignIn(isSignedIn => {
      const originalModel = context.user;
      // A cancelled sign-in, or a missing user, opens nothing.
      if (!isSignedIn || !originalModel) return;
      const { firstName, lastName } = originalModel.attributes;
      // The request starts with the user's names, but it is a separate model, so setting a name on
      // it leaves the user's attributes unchanged.
      const createPage = (place: Place) =>
        new PersonalInfoPage({
          ...place,
          model: new CardRequest({ firstName, lastName }),
          originalModel,
          requestZelvaroCard: CardForm,
          isModal: true,
          showBottomSaveButton: true,
        });
      context.viewstack.pushView(new PageModalView({ createPage }), { animated: true });
    }),
};
