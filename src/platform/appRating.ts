import { browserDialogs } from './dialogs';

/** Leads contented shoppers to the store, where they rate the app. */
export interface AppRating {
  /** Asks at once, or else only who has opened the app often enough and was not asked before. */
  promptForRating(request: RatingRequest, isImmediate: boolean): Promise<void>;
}

export interface RatingRequest {
  language: string;
  appName: string;
  /** Whether the store's own form opens inside the app. */
  inAppReview: boolean;
  usesUntilPrompt: number;
  promptAgainForEachNewVersion: boolean;
  /** The app's number in the one store, its address in the other. */
  storeAppUrl: { ios: string; android: string };
  title: string;
  message: string;
  cancelButton: string;
  laterButton: string;
  rateButton: string;
  yesButton: string;
  noButton: string;
  feedbackTitle: string;
}

/** A browser has no store, and asks nobody who hasn't asked for it. */
export async function promptForRating(request: RatingRequest, isImmediate: boolean) {
  if (!isImmediate) return;
  const { title, message, cancelButton, laterButton, rateButton } = request;
  const explain = () =>
    browserDialogs.alert('Qui il telefono apre il suo store.', () => {}, title, 'Ok');
  browserDialogs.confirm(message, button => button === 3 && explain(), title, [
    cancelButton,
    laterButton,
    rateButton,
  ]);
}
