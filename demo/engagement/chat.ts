/*
 * Simulates a support chat that picks its answers by keywords. Opening a conversation files it in
 * memory under a random id; a stream of events follows it through a listener in its set, and
 * `write` calls the listeners whenever the agent starts or finishes an answer. An event carries
 * the whole conversation instead of the latest message, so a client that connects late or again
 * has nothing to catch up on.
 */
import { Hono } from 'hono';
import { streamSSE } from 'hono/streaming';
import { fail } from '../errors.ts';

interface Message {
  isFromAgent: boolean;
  text: string;
}

interface Conversation {
  messages: Message[];
  /**
   * True from the call of `write` until its timer has added the text.
   */
  isWriting: boolean;
  /** Who follows it. */
  listeners: Set<() => void>;
}

const agent = 'Marta';

/** How long the agent reads and writes, in ms. */
const WRITING_TIME = 1500;

const conversations = new Map<string, Conversation>();

/**
 * By the subject chosen in the form. An unknown subject leaves the greeting without a question.
 */
const openings: Record<string, string> = {
  'Ordini online': 'Di quale ordine si tratta? Se hai il numero a portata di mano, scrivimelo.',
  'Pagamenti online': 'Raccontami: che cosa è successo con il pagamento?',
  'Disponibilità prodotti': 'Quale prodotto cerchi, e in quale città?',
  'Informazioni generali': 'Come posso aiutarti?',
};

/** The first that fits. */
const answers: [question: RegExp, answer: string][] = [
  [
    /\b(reso|restitu|recesso|rimbors)/i,
    'Hai 14 giorni dalla consegna. Apri l’ordine in «I miei ordini» e scegli «Reso»: il corriere passa da te, oppure porti il pacco in negozio.',
  ],
  [
    /\b(annull|disd)/i,
    'Finché l’ordine non è partito lo annulli tu: aprilo in «I miei ordini» e scegli «Annulla».',
  ],
  [
    /\b(arriv|consegn|spedi|corriere|dov|quando)/i,
    'Trovi la data di consegna in «I miei ordini»: tocca l’ordine e poi il pacco per seguirlo passo per passo.',
  ],
  [
    /\b(pag|carta|paypal|rate|addebit)/i,
    'L’importo resta solo prenotato e lo incassiamo quando l’ordine parte. Se il pagamento non è riuscito, i soldi tornano liberi entro pochi giorni.',
  ],
  [
    /\b(disponib|negozi|ritir)/i,
    'Nella pagina del prodotto tocca «Disponibilità in negozio»: vedi subito dove si trova vicino a te.',
  ],
  [
    /\b(grazie|perfetto|ottimo)/i,
    'È stato un piacere! Se non ti serve altro, chiudi pure la chat.',
  ],
];
const noAnswer = 'Capisco. Mi dici qualcosa in più, così ti do la risposta giusta?';

/** The customer assistance: somebody is always free, unless a switch says `{ "isAvailable": false }`. */
export const chat = new Hono()
  .get('/', context => context.json({ isAvailable: true }))

  .post('/', async context => {
    const { answers: form } = await context.req.json();
    const id = crypto.randomUUID();
    const conversation: Conversation = { messages: [], isWriting: false, listeners: new Set() };
    conversations.set(id, conversation);
    write(conversation, `Ciao ${form.Nome}, sono ${agent}. ${openings[form.Argomento] ?? ''}`);
    return context.json({ id }, 201);
  })

  .get('/:id', context => {
    const conversation = conversations.get(context.req.param('id'));
    if (!conversation) return fail(context, 404, 'UnknownIdentifierError');
    return streamSSE(context, async stream => {
      const send = () => {
        const { messages, isWriting } = conversation;
        stream.writeSSE({ data: JSON.stringify({ agent, messages, isWriting }) });
      };
      conversation.listeners.add(send);
      send();
      // The stream ends when this callback returns, so it waits here until the client has gone.
      // Then the listener has to leave the set, or `write` would go on sending to a closed stream.
      await new Promise<void>(resolve => stream.onAbort(resolve));
      conversation.listeners.delete(send);
    });
  })

  .post('/:id', async context => {
    const conversation = conversations.get(context.req.param('id'));
    if (!conversation) return fail(context, 404, 'UnknownIdentifierError');
    const { text } = await context.req.json();
    // Added before `write`, whose first round to the listeners thus shows the shopper's own
    // message as well.
    conversation.messages.push({ isFromAgent: false, text });
    // The order of the answers decides: "Quando arriva il rimborso?" fits both the refund and the
    // delivery pattern, and gets the refund answer because it stands first.
    write(conversation, answers.find(([question]) => question.test(text))?.[1] ?? noAnswer);
    return context.json({});
  })

  .delete('/:id', context => {
    // Frees only the id. An open stream or a running timer holds the conversation itself and
    // carries on with it.
    conversations.delete(context.req.param('id'));
    return context.json({});
  });

/**
 * Tells the listeners twice: at once that the agent is writing, and after `WRITING_TIME` with the
 * text. It returns before that, so the request is answered first and the reply arrives by the
 * stream. In a new conversation nobody listens to the first round yet; a stream opened later
 * begins with the current state.
 */
function write(conversation: Conversation, text: string) {
  const tell = () => {
    for (const send of conversation.listeners) send();
  };
  conversation.isWriting = true;
  tell();
  setTimeout(() => {
    conversation.messages.push({ isFromAgent: true, text });
    conversation.isWriting = false;
    tell();
  }, WRITING_TIME);
}
