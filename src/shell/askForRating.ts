import { __, env } from '#framework';
import { platform } from '#platform';

/** Asks shoppers to rate the app in the store: at once, or only those who use it again and again. */
export function askForRating(isImmediate: boolean) {
  const title = __('Valuta Zelvaro');
  const request = {
    language: 'it',
    appName: 'Zelvaro',
    inAppReview: false,
    usesUntilPrompt: 3,
    promptAgainForEachNewVersion: false,
    storeAppUrl: { ios: env.APP_STORE_ID, android: env.GOOGLE_PLAY_URL },
    title,
    message: __(
      'Ti piace Zelvaro? Puoi dare il tuo voto nello store. Ti basterà un minuto! Grazie!',
    ),
    cancelButton: __('No grazie'),
    laterButton: __('Più tardi'),
    rateButton: __('Valuta ora'),
    yesButton: __('Sì'),
    noButton: __('No'),
    feedbackTitle: __('Pensi di lasciarci una recensione?'),
  };
  return platform.appRating?.promptForRating(request, isImmediate);
}
