/*
 * Invents the reviews of a product and its ratings by aspect, with generators seeded by the
 * product's code. The number of reviews follows from rating and popularity, and the list is made
 * to that length, so it agrees with the count in the product's record. Stars scatter around the
 * product's rating and choose the text. Texts and names stay the same at every start, while dates
 * count back from today.
 */
import { formatISO, subDays } from 'date-fns';
import type { Product } from './product.ts';
import { createRandom, type Random } from './random.ts';

const firstNames = [
  'Alessia',
  'Bruno',
  'Carla',
  'Davide',
  'Elena',
  'Fabio',
  'Gianni',
  'Ilaria',
  'Lucia',
  'Marco',
  'Nadia',
  'Paolo',
  'Rosa',
  'Stefano',
  'Teresa',
];

const towns = ['Torino', 'Bari', 'Verona', 'Cagliari', 'Napoli', 'Ancona', 'Trento', 'Lecce'];

/** What people write, by the number of stars that they give. */
const opinions: Record<number, string[]> = {
  5: [
    'Non potrei chiedere di meglio, e in casa lo usano tutti.',
    'Lo ricomprerei domani. Funziona benissimo dal primo giorno e la qualità si sente.',
    'Consegna puntuale, montaggio in dieci minuti e risultato perfetto.',
    'Cercavo da mesi qualcosa così a questo prezzo. Meglio delle aspettative.',
    'Regalo riuscito: mia madre lo usa tutti i giorni e non mi ha mai chiesto aiuto.',
    'Avevo letto altre recensioni entusiaste e avevano ragione. Materiali curati, nessun difetto.',
  ],
  4: [
    'Ottimo prodotto. Tolgo una stella solo per le istruzioni, un po’ sbrigative.',
    'Fa quello che promette. Lo avrei voluto in un colore più chiaro.',
    'Buon rapporto tra qualità e prezzo, dopo due mesi nessun problema.',
    'Mi piace molto, anche se l’imballo era più grande del necessario.',
  ],
  3: [
    'Nella media. Per un uso ogni tanto va bene, per tutti i giorni guarderei un modello superiore.',
    'Il prodotto è valido ma la prima impostazione richiede pazienza.',
    'Bello da vedere, un po’ meno comodo di quello che avevo prima.',
  ],
  2: [
    'Mi aspettavo di più. L’assistenza è stata gentile, ma il risultato non mi convince.',
    'Più rumoroso di quanto pensassi. Per il resto fa il suo dovere.',
  ],
  1: ['Il mio è arrivato difettoso e ho dovuto restituirlo. Il rimborso almeno è stato rapido.'],
};

/** Some have more to tell. */
const additions = [
  'Dopo sei mesi va ancora come il primo giorno.',
  'Preso in offerta: a prezzo pieno ci avrei pensato di più.',
  'Il ritiro in negozio è stato comodissimo.',
  'Consiglio di leggere il manuale prima di accenderlo.',
  'È il secondo che compro, il primo l’ho dato a mio fratello.',
];

const aspects = ['Qualità complessiva', 'Facilità d’uso', 'Design', 'Rapporto qualità-prezzo'];

/** What is wanted more is rated more. */
export function countReviews({ rating, popularity }: Product) {
  // The cube keeps long lists for the few most popular: 0.5 gives 1 + floor(7.5) = 8 reviews. A
  // rated product has at least one, even at popularity 0, and an unrated one has none.
  return rating ? 1 + Math.floor(popularity ** 3 * 60) : 0;
}

/** The newest first. */
export function listReviews(product: Product) {
  // A seed of its own keeps the reviews independent of the draws that made the product.
  const random = createRandom(`${product.code} reviews`);
  // Products begin at different places in the lists of opinions, so they don't all open with the
  // same sentence.
  const start = Math.floor(random.draw() * 10);
  let age = 4;
  return Array.from({ length: countReviews(product) }, (_review, index) => {
    // The age only grows, by 1 to 12 days at a time, and that alone puts the newest first. The
    // first review is 5 to 16 days old.
    age += 1 + Math.floor(random.draw() * 12);
    return writeReview(product, start + index, age, random);
  });
}

export function rateAspects({ code, rating }: Product) {
  const random = createRandom(`${code} aspects`);
  // Each aspect strays up to half a star from the rating, to one decimal. At 4.9 a draw of 0.9
  // would give 5.3, which is cut to 5.
  return aspects.map(name => ({
    name,
    rating: limit(Math.round((rating + random.draw() - 0.5) * 10) / 10),
  }));
}

function writeReview({ rating }: Product, place: number, age: number, random: Random) {
  // Up to one star either way before rounding: at a rating of 4.2 a draw of 0.1 gives 3 stars and
  // one of 0.9 gives 5. The result is a whole number from 1 to 5, so there is a list of opinions
  // for it.
  const stars = limit(Math.round(rating + (random.draw() - 0.5) * 2));
  const texts = opinions[stars]!;
  const opinion = texts[place % texts.length]!; // in turn: none comes twice in sight
  const text = random.chance(0.3) ? `${opinion} ${random.pick(additions)}` : opinion;
  // The purchase lies 25 days before the review, so it can't be dated after it.
  const bought = { key: 'purchasedate', value: writeDay(age + 25) };
  // These draws come from the generator that the whole list shares, so changing their number or
  // order also changes the reviews that follow.
  return {
    // Some only count the stars, and some don't want to be named.
    products: [
      {
        rating: { rating: stars },
        review: random.chance(0.15) ? '' : text,
      },
    ],
    customer: {
      display_name: random.chance(0.1) ? '' : random.pick(firstNames),
      display_location: random.chance(0.3) ? '' : random.pick(towns),
    },
    last_updated_date: writeDay(age),
    aux: random.chance(0.2) ? [] : [bought],
  };
}

function limit(stars: number) {
  return Math.min(5, Math.max(1, stars));
}

/**
 * Gives the day without a time, counted from the moment of the call.
 */
function writeDay(age: number) {
  return formatISO(subDays(new Date(), age), { representation: 'date' });
}
