/*
 * Settles a shake of the phone or a scanned code, and books what it wins. The route compares the
 * card number with the shopper's own, then `settle` finds the outcome, adds points to the balance
 * and an offer to the prizes, and returns what the app is told. Shakes take their codes from a
 * fixed cycle with a position for each shopper, so their results can be foreseen; scanned codes
 * come with the request.
 */
import { Hono } from 'hono';
import config from '../../config/config.json' with { type: 'json' };
import type { GameAttributes } from '../../src/features/engagement/models/Game';
import { numbers } from '../loyalty/cards.ts';
import { balances } from '../loyalty/points.ts';
import { type Offer, prizes } from '../loyalty/promotions.ts';
import { ShopperMap } from '../ShopperMap.ts';

type Play = Pick<GameAttributes, 'type' | 'cardNumber' | 'promocode'>;
/**
 * Either the result of a play or, with `status`, a text saying why it didn't count. `settle` tells
 * them apart by the mere presence of that property.
 */
type Answer = Partial<GameAttributes> | { status: true; text: string };

/**
 * Pairs what the app is told with what is booked. Neither is derived from the other, so a prize of
 * 50 points has to say 50 in both places.
 */
interface Outcome {
  answer: Answer;
  /** What is on the shopper's card from then on. */
  points?: number;
  offer?: Offer;
}

const forStores = { tipologia: 'barcode', colore: '#2e7d4f' } as const;

/** By the codes that hang in the stores. */
const outcomes: Record<string, Outcome> = {
  PUNTI50: {
    answer: {
      active: true,
      sconto_tipo: 'punti',
      sconto_1: '50',
      info_1: 'Hai vinto 50 punti Zelvaro Club.',
      info_2: 'Sono già sulla tua carta.',
    },
    points: 50,
  },
  EURO10: {
    answer: {
      active: true,
      sconto_tipo: 'euro',
      info_1: 'Hai vinto 10 euro di sconto.',
      info_2: 'Usali in negozio, da 80 euro di spesa.',
    },
    offer: {
      ...forStores,
      titolo: 'Hai vinto 10 euro',
      nome_prodotto: 'Da 80 € di spesa in negozio',
      info: 'Mostra il codice in cassa: lo sconto vale su tutto quello che compri.',
      category: 'C4101',
      codice_sconto: '2970000000363',
      sconto_tipo: 'euro',
      sconto_1: '10',
      sconto_2: '80',
    },
  },
  MENO15: {
    answer: {
      active: true,
      sconto_tipo: 'percentuale',
      info_1: 'Hai vinto il 15% di sconto.',
      info_2: 'Vale in negozio, sugli accessori che vuoi tu.',
    },
    offer: {
      ...forStores,
      titolo: 'Hai vinto il 15%',
      nome_prodotto: 'Sugli accessori, in negozio',
      info: 'Mostra il codice in cassa con gli accessori che hai scelto.',
      category: 'C4101',
      codice_sconto: '2970000000486',
      sconto_tipo: 'percentuale',
      sconto_1: '15%',
      sconto_2: 'di sconto',
    },
  },
  RIPROVA: {
    answer: { active: false, info_1: 'Questa volta non hai vinto. Ritenta, sarai più fortunato!' },
  },
  SCADUTO: { answer: { status: true, text: 'Questo codice non è più valido' } },
};

/** What shaking the phone brings, in turn. */
const shakes = ['PUNTI50', 'EURO10', 'RIPROVA', 'MENO15'];
/**
 * Counts the shakes of each shopper and is never reset; the remainder in `settle` makes the fifth
 * one bring PUNTI50 again.
 */
const turns = new ShopperMap(() => 0);

/** The outside service for games: the commerce server passes its answer on as a text. */
export const games = new Hono().post('/:type/active', async context => {
  const { shopper } = context.var;
  const play: Play = await context.req.json();
  const answer =
    numbers.get(shopper) === play.cardNumber
      ? settle(shopper, play)
      : { status: true, text: 'La tua Zelvaro Club non è attiva' };
  // A refusal travels like a result, as a text inside an ordinary answer, so the app has to parse
  // `message` to tell them apart.
  return context.json({ message: JSON.stringify(answer) });
});

function settle(shopper: string, { type, promocode = '' }: Play): Answer {
  const turn = turns.get(shopper);
  if (type === 'shake') turns.set(shopper, turn + 1);
  // With four entries, turn 5 gives 5 % 4 = 1, which is EURO10. A scanned code may have spaces
  // around it or small letters: " euro10 " finds the same outcome.
  const code = type === 'shake' ? shakes[turn % shakes.length]! : promocode.trim().toUpperCase();
  const outcome = outcomes[code];
  if (!outcome) return { status: true, text: 'Non conosciamo questo codice' };

  const { answer, points = 0, offer } = outcome;
  // Has to come before the booking, so that an expired code doesn't even earn the points for
  // playing.
  if ('status' in answer) return answer;
  // Both games promise them for playing, with or without luck.
  balances.set(shopper, balances.get(shopper) + config.GAMIFICATION_EXTRA_POINT + points);
  if (offer) prizes.get(shopper).add(offer);
  return answer;
}
