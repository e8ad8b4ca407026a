/*
 * Draws two buttons, one to ask for a loyalty card and one to link an existing one. Either tap
 * goes through `letShopper`, which opens the sign-in and calls the matching modal only when there
 * is a signed-in user in `context`.
 */
import { html } from 'lit-html';
import { __, AppView, ask, context } from '#framework';
import { openSignIn, whileBusy } from '#shell';
import type { User } from '../../account/models/User';
import { ZelvaroCardModalView } from './ZelvaroCardModalView';

const ways = (onRequest: () => void, onAssociate: () => void) => html`
  <button class="main-action" @click=${onRequest}>${__('Richiedi Zelvaro club')}</button>
  <button class="other-action" @click=${onAssociate}>${__('Associa Zelvaro Club')}</button>`;

/** The two ways to a loyalty card, for a shopper without one. */
export class ZelvaroCardView extends AppView {
  constructor() {
    super();
    this.debounce('onClickRequest');
    this.debounce('onClickAssociate');
  }

  addClass() {
    return 'ways-to-card';
  }

  onRender() {
    // Passed bare, the methods would lose the view as their `this`.
    const content = ways(
      () => this.onClickRequest(),
      () => this.onClickAssociate(),
    );
    this.renderTemplate(content);
  }

  onClickRequest() {
    letShopper(() => ZelvaroCardModalView.requestCard());
  }

  onClickAssociate() {
    letShopper(({ zelvaroCard }) => ZelvaroCardModalView.requestCardAssociation(zelvaroCard));
  }
}

/** Asks for the sign-in first. Whoever signs in now may turn out to have a card. */
function letShopper(act: (user: User) => void) {
  openSignIn(async (isSignedIn, wasAlreadySignedIn) => {
    const { user } = context;
    if (!isSignedIn || !user) return;
    // A fresh sign-in needs the card read before anything is opened: the tap ends without a modal
    // when that read yields nothing or a card turns up.
    if (!wasAlreadySignedIn) {
      const isRead = await whileBusy(ask(handlers => user.zelvaroCard.fetch(handlers)));
      if (!isRead || user.haveZelvaroCard()) return;
    }
    act(user);
  });
}
