import { __, pubsub } from '#framework';
import { onceStarted } from './onceStarted';

/**
 * Tells whoever was signed out without asking for it, with what was lost by that: "l'indirizzo non è
 * stato salvato".
 */
export function tellSignOut(loss?: string) {
  const end = __('La tua sessione è scaduta');
  const advice = __('Accedi di nuovo per ritrovare il tuo carrello e i tuoi ordini.');
  const message = `${loss ? `${end}: ${loss}` : end}.\n${advice}`;
  const options = {
    view: 'NotificationErrorView',
    autohide: false,
    explainsSignOut: true,
  } as const;
  onceStarted(() => pubsub.trigger('notify', message, options));
}
