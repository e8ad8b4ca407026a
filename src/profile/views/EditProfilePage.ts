/*
 * Shows a menu whose rows open the pages for editing an account. Each entry of the table pairs a
 * label with a function; a tap passes the page itself to that function, which takes from it the
 * models and the state it needs. The table's order is the order on screen.
 */
import { html, render } from 'lit-html';
import { ChangePasswordPage } from '../../account';
import type { User } from '../../account/models/User';
import { __, ask, PageView, type PageViewOptions } from '../../framework';
import { createPageBar, openPage, report, whileBusy } from '../../shell';
import { openAddressBook } from '../controllers/addresses';
import { DeleteAccountPage } from './DeleteAccountPage';
import { menuRow } from './menuRow';
import { PersonalInfoPage } from './PersonalInfoPage';
import { PrivacySettingsPage } from './PrivacySettingsPage';
import './EditProfilePage.css';

export interface EditProfilePageOptions extends PageViewOptions<User> {
  /** A copy, which the pages edit. */
  model: User;
  /** The signed-in shopper. */
  originalModel: User;
}

type Open = (options: Pick<EditProfilePage, 'model' | 'originalModel' | 'state'>) => void;

/** What shoppers can change of their account, in the order of the rows. */
const parts: { name: string; open: Open }[] = [
  {
    name: 'Modifica i tuoi dati',
    open({ model, originalModel, state }) {
      // The page opens before the request starts, so the shopper doesn't wait for the answer to
      // see it.
      openPage(place => new PersonalInfoPage({ ...place, model, originalModel }), { state });
      const options = { network: 'user', waitForAll: false };
      whileBusy(ask(handlers => model.fetch({ ...options, ...handlers })));
    },
  },
  {
    name: 'Cambia la password',
    open({ originalModel, state }) {
      // The password gets a model of its own, made from the signed-in user, so this row leaves the
      // edited copy alone.
      const model = originalModel.makeNewPassword();
      openPage(place => new ChangePasswordPage({ ...place, model, originalModel }), { state });
    },
  },
  {
    name: 'Gestisci la tua privacy',
    open({ model, originalModel, state }) {
      // The privacy records go in under the same two option names, so that page works on them and
      // not on the whole user.
      const records = { model: model.privacy, originalModel: originalModel.privacy };
      openPage(place => new PrivacySettingsPage({ ...place, ...records }), { state });
    },
  },
  {
    name: 'Dati di fatturazione',
    open: ({ model, state }) => openAddressBook(model.billingAddresses, state),
  },
  {
    name: 'Cancella account',
    open: ({ state }) => openPage(place => new DeleteAccountPage(place), { state }),
  },
];

/** Leads to the parts of the shopper's account. */
export class EditProfilePage extends PageView<User> {
  originalModel: User;

  /**
   * The original is taken out of the options first, so the base class receives only the rest.
   */
  constructor({ originalModel, ...options }: EditProfilePageOptions) {
    super(options);
    this.originalModel = originalModel;
    this.addSubView('navigationBar', createPageBar(this, { center: __('Modifica profilo') }));
    report('screenView', { screenType: 'profile', screenName: 'users/edit' });
  }

  addClass() {
    return 'edit-profile-page overflow-scroll';
  }

  onBeforeActivate(isPush: boolean, animated: boolean) {
    super.onBeforeActivate(isPush, animated);
    // A state is required here: activating the page without one throws.
    this.state!.trigger('navigationbar:color', 'C0');
  }

  onRender() {
    const rows = parts.map(({ name, open }) => ({ name, onTap: () => this.open(open) }));
    render(html`<ul class="menu-rows">${rows.map(menuRow)}</ul>`, this.el);
  }

  /** The second of two quick taps finds another page on top. */
  private open(open: Open) {
    // The call goes to the parameter, not to this method again.
    if (this.viewstack.getView() === this) open(this);
  }
}
