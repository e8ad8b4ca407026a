import { browserDialogs } from './dialogs';

/** The phone's own settings, where a shopper gives back what the app was refused. */
export interface SystemSettings {
  /** Those of the position, which Android has for all apps. */
  openLocation(): void;
  /** Those of this app. */
  openApp(): void;
}

/** No page can open the settings of a browser: a dialog waits until the user has been there. */
export function createSystemSettings(): SystemSettings {
  const open = () => {
    const comeBack = () => document.dispatchEvent(new Event('resume'));
    const advice = 'Consenti la posizione nelle impostazioni del browser, poi torna qui.';
    browserDialogs.alert(advice, comeBack, 'Impostazioni', 'Fatto');
  };
  return { openLocation: open, openApp: open };
}
