import { __, pubsub } from '#framework';

const texts = {
  paid: 'Il tuo ordine %s è confermato. Trovi il riepilogo fra i tuoi ordini.',
  unclear:
    'Il tuo ordine %s è registrato, ma non sappiamo ancora se il pagamento è riuscito. Guarda fra un’ora in “I miei ordini”: se non risulta pagato, puoi ordinare di nuovo.',
  unpaid:
    'Il tuo ordine %s non risulta pagato. Se vuoi ancora i prodotti, rimettili nel carrello e ordina di nuovo.',
};

/** Read by shoppers whose session ends on the way to an order, unless the order stands. */
export const orderLoss = "l'ordine non è partito e non hai speso nulla";

export type OrderNews = [state: keyof typeof texts, orderCode: string];

/** Tells how orders stand. As the next notice would take its place, there is one for all of them. */
export function tellNews(...news: OrderNews[]) {
  const lines = news.map(([state, orderCode]) => __(texts[state]).replace('%s', orderCode));
  pubsub.trigger('notify', lines.join('\n'), {
    autohide: false,
    view: 'NotificationInformationView',
  });
}
