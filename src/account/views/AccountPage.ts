/*
 * Draws the root page of the profile tab and opens the other account pages from it. Each render
 * reads the sign-in state from the shared context and hands it, with the callbacks for taps, to a
 * template function that knows nothing of the page. Events on pubsub make the page draw itself
 * again, so it keeps no copy of the user. Taps that lead to another page go through one private
 * method, which trims the view stack before the shell opens the page.
 */
import { html, nothing, render } from 'lit-html';
import { __, context, type PageView, type PageViewOptions, pubsub } from '../../framework';
import { createPageBar, logout, openPage, openSignIn, type Place } from '../../shell';
import type { User } from '../models/User';
import { ChangePasswordPage } from './ChangePasswordPage';
import { FormPage } from './FormPage';
import { PassForgottenPage } from './PassForgottenPage';
import './AccountPage.css';

interface AccountScreen {
  isSignedIn: boolean;
  user?: User;
  onSignIn(): void;
  onForgotten(): void;
  onChange(user: User): void;
  onSignOut(): void;
}

/**
 * The two flags are separate: signed in without a loaded user shows an empty name and no row for
 * changing the password, as that row needs the model.
 */
const accountScreen = (screen: AccountScreen) => {
  const { isSignedIn, user, onSignIn, onForgotten, onChange, onSignOut } = screen;
  return html`
    <header>
      <i class="icon-user"></i>
      ${
        isSignedIn
          ? html`<h1>${user?.get('firstName')}</h1><p>${context.auth.userId}</p>`
          : html`
              <p>${__('Accedi per trovare i tuoi ordini, la lista dei desideri e la Zelvaro Card.')}</p>
              <button class="main-action" @click=${onSignIn}>ACCEDI</button>`
      }
    </header>
    <ul>
      ${user ? row(__('Cambia la password'), () => onChange(user)) : nothing}
      ${row(__('Password dimenticata'), onForgotten)}
      ${isSignedIn ? row(__('Esci'), onSignOut) : nothing}
    </ul>`;
};

const row = (name: string, onTap: () => void) => html`
  <li><button @click=${onTap}>${name} <i class="icon-arrow-right"></i></button></li>`;

/** The first page of the profile tab, with what shoppers can do so far. */
export class AccountPage extends FormPage {
  private title = document.createElement('span');

  constructor(options: PageViewOptions) {
    super(options);
    const bar = createPageBar(this, { center: this.title, hideBackButton: true });
    this.addSubView('navigationBar', bar);
    for (const event of ['login', 'user:fetch', 'logout'] as const) {
      this.listenTo(pubsub, event, this.render);
    }
    this.debounce('open');
  }

  addClass() {
    return `${super.addClass()} user-menu`;
  }

  /**
   * Replaces the inherited method without calling it, since that one expects a sub-view "form",
   * which this page never adds.
   */
  onRender() {
    const { auth, user } = context;
    // A sign-in that only needs a fresh token still counts, so the shopper isn't asked to sign in
    // again.
    const isSignedIn = auth.isLoggedIn() || auth.shouldRefreshToken();
    // The bar holds this same span from the constructor on, so new text is enough and the bar
    // needn't be rebuilt.
    this.title.textContent = __(isSignedIn ? 'My Zelvaro' : 'Ti diamo il benvenuto');
    const content = accountScreen({
      isSignedIn,
      user,
      onSignIn: () => openSignIn(),
      onForgotten: () => this.open(place => new PassForgottenPage(place)),
      onChange: originalModel =>
        this.open(place => {
          const model = originalModel.makeNewPassword();
          return new ChangePasswordPage({ ...place, originalModel, model });
        }),
      onSignOut: () => logout(context),
    });
    render(content, this.el);
  }

  private open(createPage: (place: Place) => PageView) {
    const { state, isTablet, isSmartphone } = this;
    state!.get('viewstack')!.clearStack(1); // a tablet shows what was opened before beside this page
    openPage(place => createPage({ ...place, animated: !isTablet, swipeBack: isSmartphone }), {
      state,
    });
  }
}
