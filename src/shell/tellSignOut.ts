import { __, type Context, type Next, pubsub } from '#framework';
import { storage } from '#platform';
import { onceStarted } from './onceStarted';

/**
 * Tells whoever was signed out without asking for it, with what was lost by that: "l'indirizzo non è
 * stato salvato".
 */
export function tellSignOut(loss?: string) {
  const end = __('La tua sessione è scaduta');
  const advice = __('Accedi di nuovo per ritrovare il tuo carrello e i tuoi ordini.');
  explain(`${loss ? `${end}: ${loss}` : end}.\n${advice}`);
}

const reasonKey = 'signOut:reason';

/** For a sign-out that restarts the app: the shopper reads it in the new run. */
export function tellAfterRestart(reason: string) {
  storage.set(reasonKey, reason);
}

/** Tells why the last run has ended, if it was by a sign-out. */
export function tellLastSignOut(_context: Context, next: Next) {
  const reason = storage.get(reasonKey);
  if (reason) explain(reason, () => storage.remove(reasonKey));
  next();
}

/** Stays until the shopper closes it or signs in. */
function explain(message: string, onShow = () => {}) {
  const options = {
    view: 'NotificationErrorView',
    autohide: false,
    explainsSignOut: true,
  } as const;
  onceStarted(() => {
    pubsub.trigger('notify', message, options);
    onShow();
  });
}
