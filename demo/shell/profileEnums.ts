/*
 * Answers with fixed lists of choices, each a pair of a key and its Italian label. The lists are
 * written as compact objects and turned into arrays once, when the module loads.
 */
import { Hono } from 'hono';
import type { ProfileEnumsAttributes } from '../../src/shell/models/Enums';

/**
 * Can call `listChoices` before its definition because function declarations are hoisted; an arrow
 * function in a `const` would throw here.
 */
const choices: ProfileEnumsAttributes = {
  genders: listChoices({ FEMALE: 'Femmina', MALE: 'Maschio' }),
  interests: listChoices({
    PHONE: 'Telefonia',
    CINEMA: 'Cinema',
    COOKING: 'Cucina',
    COMPUTER: 'Informatica',
    VIDEOGAMES: 'Videogiochi',
    MUSIC: 'Musica',
    PHOTO: 'Fotografia',
  }),
  professions: listChoices({
    SELF_EMPLOYED: 'Lavoratore autonomo',
    EMPLOYEE: 'Impiegato/a',
    MANAGER: 'Quadro/Dirigente',
    RETIRED: 'Pensionato/a',
    STUDENT: 'Studente',
    HOUSEKEEPER: 'Casalingo/a',
    OTHER: 'Altro',
    DEALER_CRAFTMAN: 'Commerciante/Artigiano',
    ENTREPRENEUR: 'Imprenditore',
    WORKMAN: 'Operaio/a',
  }),
};

function listChoices(labels: Record<string, string>) {
  // `{ MALE: 'Maschio' }` becomes `[{ key: 'MALE', value: 'Maschio' }]`. Entries keep the order in
  // which they are written, as long as no key is a whole number.
  return Object.entries(labels).map(([key, value]) => ({ key, value }));
}

/** The choices of the profile forms. */
export const profileEnums = new Hono().get('/', context => context.json(choices));
