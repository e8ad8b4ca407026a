/*
 * Shows the sign-in form and turns what the shopper does there into a sign-in by password or
 * through a social network. Both ways wrap a callback of `context.auth` with `askSignIn`, wait
 * under `whileBusy`, and then sort the answer: an object means that the date of birth is still
 * needed, another truthy value is a finished sign-in to report, and anything else ends quietly.
 * When the date of birth has been dealt with, its page can have this form submitted again, which
 * works because the fields still hold what was typed.
 */
import { html } from 'lit-html';
import {
  __,
  context,
  type FormValues,
  FormView,
  type FormViewOptions,
  pubsub,
  TextField,
} from '#framework';
import { openPage, type Place, report, whileBusy } from '#shell';
import type { AuthError } from '../models/HybrisAuth';
import type { Login } from '../models/Password';
import type { SignInType } from '../models/Signup';
import { askSignIn } from '../models/signIn';
import type { UnfinishedSignIn } from '../models/socialSignIn';
import { BirthDateCheckModalPage } from './BirthDateCheckModalPage';
import './FormSignInView.css';

/**
 * Merges one more event into the interface of the pubsub module, so that `trigger` and `listenTo`
 * accept its name. The empty tuple says that it carries no arguments.
 */
declare module '../../../framework/pubsub' {
  interface AppEvents {
    /** The greeting of the profile tab should look again whether somebody is signed in. */
    'logoContainer:hide': [];
  }
}

/**
 * One entry feeds several places: `type` is the CSS class, the sign-in type given to the birth
 * date page and the method of the "login" report, `name` is read out in the label, `method` goes
 * into the "signup" report, and `signIn` names the method of `context.auth` to call. The spelling
 * of `name` and `method` differs in the third entry, so neither can stand in for the other. `as
 * const` keeps the literal types that `context.auth[signIn]` is checked against.
 */
const networks = [
  { type: 'facebook', name: 'Facebook', method: 'Facebook', signIn: 'facebookLogin' },
  { type: 'google', name: 'Google', method: 'Google', signIn: 'googleLogin' },
  { type: 'paypal', name: 'PayPal', method: 'Paypal', signIn: 'paypalSignInLogin' },
  { type: 'apple', name: 'Apple', method: 'Apple', signIn: 'appleSignInLogin' },
] as const;

type Network = (typeof networks)[number];

interface SignInForm {
  username: HTMLElement;
  password: HTMLElement;
  onForgotten(): void;
  onSignUp(): void;
  onNetwork(network: Network): void;
}

/**
 * A button without a type submits its form, so only the main action goes without one. The others
 * carry type="button", or a tap on them would send the password form too.
 */
const signInForm = ({ username, password, onForgotten, onSignUp, onNetwork }: SignInForm) => html`
  ${username} ${password}
  <button type="button" class="link" @click=${onForgotten}>${__('Password dimenticata?')}</button>
  <button class="main-action">${__('Accedi')}</button>
  <button type="button" class="other-action" @click=${onSignUp}>${__('Registrati')}</button>
  <h2>${__('Oppure')}</h2>
  <div class="networks">
    ${networks.map(
      network => html`
        <button
          type="button"
          class=${network.type}
          aria-label="${__('Accedi')} con ${network.name}"
          @click=${() => onNetwork(network)}
        ></button>`,
    )}
  </div>`;

/**
 * Signs in by password or by a social network. Triggers "onPasswordForgotten", "onSignUp", and
 * "login:InvalidGrantError" with the user name when the server demands a new password.
 */
export class FormSignInView extends FormView<Login> {
  private username = new TextField({
    field: 'username',
    type: 'email',
    label: __('E-mail o username'),
    placeholder: 'E-mail o username',
    autocomplete: 'username',
    autocapitalize: 'off',
    addClass: 'required',
    invalid: true,
  });
  private password = new TextField({
    field: 'password',
    type: 'password',
    label: __('Password'),
    placeholder: 'Inserisci la tua password',
    autocomplete: 'current-password',
    addClass: 'required',
    invalid: true,
  });

  constructor(options: FormViewOptions<Login>) {
    super(options);
    this.addSubView('username', this.username);
    this.addSubView('password', this.password);
    // These wrappers absorb quick repeats: a double tap on a network must not start two sign-ins.
    this.debounce('onPasswordForgotten');
    this.debounce('onSignUp');
    this.debounce('onNetwork');
    this.listenTo(pubsub, 'login', () => pubsub.trigger('logoContainer:hide'));
  }

  addClass() {
    return 'sign-in-form';
  }

  onRender(rendered: boolean) {
    // The content is built once. Building it again would render the text fields anew, although
    // their elements are already in place.
    if (rendered) return;
    const content = signInForm({
      username: this.username.render().el,
      password: this.password.render().el,
      // The arrow functions look the method up on `this` at each click, after the constructor has
      // passed its name to `debounce`.
      onForgotten: () => this.onPasswordForgotten(),
      onSignUp: () => this.onSignUp(),
      onNetwork: network => this.onNetwork(network),
    });
    this.renderTemplate(content);
  }

  async onSubmit(values: FormValues) {
    this.username.blur();
    this.password.blur();
    const username = String(values.username).toLowerCase();
    const password = String(values.password);
    this.model.set({ username, password });
    if (!this.model.isValid()) return;

    const signIn = askSignIn(callback => context.auth.login({ username, password }, callback));
    // This handler hangs on a side branch of the promise. `whileBusy` below still gets the same
    // rejection, so a demanded new password leads to the event in addition to the usual treatment
    // of errors. `errors` may be absent, and then nothing is triggered.
    signIn.catch((error: AuthError) => {
      const isDemanded = error.errors?.some(({ type }) => type === 'PswForcedRedirectError');
      if (isDemanded) this.trigger('login:InvalidGrantError', username);
    });
    const answer = await whileBusy(signIn);
    // A token is a string and gets reported; an unfinished sign-in is an object and must not be,
    // because the submit after the birth date page reports it. A missing answer matches neither
    // branch.
    if (typeof answer === 'object') this.askBirthDate(answer, 'standard');
    else if (answer) report('login', { method: 'email' });
  }

  onPasswordForgotten() {
    this.trigger('onPasswordForgotten');
  }

  onSignUp() {
    this.trigger('onSignUp');
  }

  /**
   * The "signup" report goes out before the network has answered, so an attempt that the shopper
   * abandons counts there too. The confirmation and the "login" report wait for a finished
   * sign-in.
   */
  async onNetwork({ type, method, signIn }: Network) {
    report('signup', { data: { type: 'std' }, method });
    const answer = await whileBusy(askSignIn(callback => context.auth[signIn](callback)));
    if (typeof answer === 'object') {
      this.askBirthDate(answer, type);
    } else if (answer) {
      report('signUpConfirmation', { data: { type: 'std' }, method: 'Zelvaro' });
      report('login', { method: type });
    }
  }

  /** The server lets nobody in whose age it doesn't know. */
  private askBirthDate(resp: UnfinishedSignIn, type: SignInType) {
    if (this.destroyed) return; // the shopper has closed the dialog meanwhile
    const { state, isSmartphone: swipeBack } = this;
    const createPage = (place: Place) => {
      const page = new BirthDateCheckModalPage({ ...place, resp, type, swipeBack });
      // Submitting again reads the same fields, so the second request carries the same credentials
      // as the first.
      this.listenTo(page, 'BirthDateCheckModalPage:execute-login', () => this.submit());
      return page;
    };
    openPage(createPage, { state });
  }
}
