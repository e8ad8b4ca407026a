/*
 * Switches between a greeting with picture and name and an invitation to sign in. Events about
 * login, logout and fetched user data lead to `greet`, which takes the current user from the
 * context, hands it to the picture and renders. Rendering then picks the content by whether
 * someone is signed in. A tap on the picture starts changing it, and a tap on the sign-in button
 * is passed on as an event.
 */
import { html } from 'lit-html';
import { UserPictureView } from '#buttons';
import { __, AppView, type BaseViewOptions, context, pubsub } from '#framework';
import { isSignedIn } from '../../account/models/isSignedIn';
import type { User } from '../../account/models/User';
import { changePicture } from '../controllers/changePicture';
import './MenuWelcomeView.css';
import './profileForms.css';

interface Welcome {
  userPicture: HTMLElement;
  firstName?: string | null;
  onChangePicture(): void;
}

const welcome = ({ userPicture, firstName, onChangePicture }: Welcome) => html`
  <button class="change-picture" aria-label=${__('Cambia la tua foto')} @click=${onChangePicture}>
    ${userPicture} <span class="badge"><i class="icon-edit"></i></span>
  </button>
  <h1>${firstName}</h1>`;

const invitation = (onSignIn: () => void) => html`
  <i class="logo icon-zelvaro"></i>
  <p>${__('Accedi per trovare i tuoi ordini, la lista dei desideri e la Zelvaro Card.')}</p>
  <button class="main-action" @click=${onSignIn}>ACCEDI</button>`;

/** Greets the shopper by picture and name, or else triggers "signIn" for who wants to. */
export class MenuWelcomeView extends AppView<User> {
  private userPicture = new UserPictureView({ viewport: { width: 112, height: 112 } });

  constructor(options: BaseViewOptions<User> = {}) {
    super(options);
    this.addSubView('userPicture', this.userPicture);
    this.debounce('onChangePicture');
    this.listenTo(pubsub, 'login user:fetch logout logoContainer:hide', this.greet);
    this.greet();
  }

  addClass() {
    return 'menu-welcome';
  }

  greet() {
    // The user may be another one or the same as before. Without this, a former user would still
    // cause renders, and the same user would get one more listener with each fetch.
    if (this.model) this.stopListening(this.model);
    this.model = context.user!;
    if (this.model) this.listenTo(this.model, 'change:firstName', this.render);
    this.userPicture.setModel(this.model);
    this.render();
  }

  onRender() {
    const { userPicture, model } = this;
    const content = isSignedIn()
      ? welcome({
          userPicture: userPicture.render().el,
          firstName: model?.get('firstName'),
          // The arrow looks the method up on the view at each tap and keeps the click event from
          // being passed to it.
          onChangePicture: () => this.onChangePicture(),
        })
      : invitation(() => this.trigger('signIn'));
    this.renderTemplate(content);
  }

  onChangePicture() {
    // There may be no user in the context, and then a tap does nothing.
    if (this.model) changePicture(this.model);
  }
}
