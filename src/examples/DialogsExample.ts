/*
 * Offers the shell's dialogs as buttons on a root page. The ones that ask for a confirmation go
 * through one helper, which shows the answer as a notification. The loading screen and the Apple
 * sign-in are put into the shared context first, before a button can open a dialog.
 */
import { context, pubsub } from '#framework';
import {
  ConfirmDeleteCommonModal,
  type ConfirmDeleteCommonModalOptions,
  LoadingScreenView,
  MessageLogoutAppleModalView,
  MessageUpgradeModalView,
  ServerErrorModalView,
} from '#shell';
import type { Example } from './Example';
import { RootStackView } from './RootStackView';

/**
 * Reports both answers in one text: a confirmation without the wishlist gives "Risposta: true,
 * false" if the flags are booleans. The error argument is ignored.
 */
const ask = (options: ConfirmDeleteCommonModalOptions) =>
  ConfirmDeleteCommonModal.show(options, (_error, isConfirmed, addToWishlist) =>
    pubsub.trigger('notify', `Risposta: ${isConfirmed}, ${addToWishlist}`),
  );

/**
 * setTimeout passes its extra arguments on, so after two seconds the callback receives null as the
 * error and 'token' as the result.
 */
const signIn = (callback: (error: null, token: string) => void) =>
  setTimeout(callback, 2000, null, 'token');

export const dialogsExample: Example = {
  title: 'Dialogs of the shell',
  create() {
    Object.assign(context, {
      loadingScreen: new LoadingScreenView(),
      auth: { appleSignInLogin: signIn },
    });
    return new RootStackView({
      'Server assente': () => ServerErrorModalView.requestServerErrorModalView(),
      'App da aggiornare': () => MessageUpgradeModalView.open(),
      'Accesso Apple scaduto': () => MessageLogoutAppleModalView.open(),
      'Elimina dal carrello': () => ask({}),
      'Sposta nella lista desideri': () =>
        ask({ type: 'add-to-wishlist', buttons: { cancel: 'Annulla', confirm: 'Procedi' } }),
      'Domanda con collegamento': () =>
        ask({
          type: 'confirm-delete-common',
          title: 'Sei sicuro di volere eliminare questo prodotto della tua lista desideri?',
          message: 'Puoi aggiungerlo di nuovo quando vuoi.',
          linkDescription: 'Apri il prodotto',
          linkFunction: () => pubsub.trigger('notify', 'Prodotto aperto'),
        }),
    });
  },
};
