import { html } from 'lit-html';
import { __, ask, PageView, type PageViewOptions, type State } from '#framework';
import { createPageBar, loadCode, menuRow, openPage, report, whileBusy } from '#shell';
import { ChangePasswordPage } from '../../account';
import type { User } from '../../account/models/User';
import { openAddressBook } from '../controllers/addresses';
import { DeleteAccountPage } from './DeleteAccountPage';
import { PersonalInfoPage } from './PersonalInfoPage';
import { PrivacySettingsPage } from './PrivacySettingsPage';
import './EditProfilePage.css';

interface EditProfilePageOptions extends PageViewOptions<User> {
  /** The signed-in shopper. */
  model: User;
}

/** What a part of the account opens with. */
interface Account {
  /** The signed-in shopper, who takes over what the server has accepted. */
  originalModel: User;
  /** A copy, which the page edits. */
  model: User;
  state?: State;
}

/** What shoppers can change of their account, in the order of the rows. */
const parts: { name: string; open(account: Account): void }[] = [
  {
    name: 'Modifica i tuoi dati',
    open({ model, originalModel, state }) {
      openPage(place => new PersonalInfoPage({ ...place, model, originalModel }), { state });
      const options = { network: 'user', waitForAll: false };
      whileBusy(ask(handlers => model.fetch({ ...options, ...handlers })));
    },
  },
  {
    name: 'Cambia la password',
    open({ originalModel, state }) {
      const model = originalModel.makeNewPassword();
      openPage(place => new ChangePasswordPage({ ...place, model, originalModel }), { state });
    },
  },
  {
    name: 'Gestisci la tua privacy',
    open({ model, originalModel, state }) {
      const records = { model: model.privacy, originalModel: originalModel.privacy };
      openPage(place => new PrivacySettingsPage({ ...place, ...records }), { state });
    },
  },
  {
    name: 'Dati di fatturazione',
    open: ({ model, state }) => openAddressBook(model.billingAddresses, state),
  },
  {
    name: 'Carte di credito salvate',
    open: async ({ state }) =>
      (await loadCode(() => import('../../checkout')))?.openPaymentMethods(state),
  },
  {
    name: 'Cancella account',
    open: ({ state }) => openPage(place => new DeleteAccountPage(place), { state }),
  },
];

/** Leads to the parts of the shopper's account. */
export class EditProfilePage extends PageView<User> {
  declare model: User;

  protected barColor = 'C0';

  constructor(options: EditProfilePageOptions) {
    super(options);
    this.addSubView('navigationBar', createPageBar(this, { center: __('Modifica profilo') }));
    report('screenView', { screenType: 'profile', screenName: 'users/edit' });
  }

  addClass() {
    return 'edit-profile-page overflow-scroll';
  }

  onRender() {
    const rows = parts.map(({ name, open }) => ({ name, onTap: () => this.open(open) }));
    this.renderTemplate(html`<ul class="menu-rows">${rows.map(menuRow)}</ul>`);
  }

  private open(open: (account: Account) => void) {
    const { model, state } = this;
    // The second of two quick taps finds another page on top.
    if (this.viewstack.getView() !== this) return;
    open({ originalModel: model, model: model.clone(), state });
  }
}
