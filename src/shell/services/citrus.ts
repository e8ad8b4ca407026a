import { context, type Step } from '#framework';
import { storage } from '#platform';

declare module '../../framework/context' {
  interface Context {
    citrus: citrus;
    /** The state of each kind of consent: 1 granted, 0 refused, -1 unknown. */
    onetrustConsents: Record<string, number>;
  }
}

const KEY = 'citrus_id';
const LETTERS = 'ABCDEFGHIJKLMNOPQRSTUVWXYZ';
const DIGITS = '0123456789';

/**
 * Keeps the id by which the ad server knows this visitor. Without the consent to advertising it
 * changes with every new word about that consent.
 */
export class citrus {
  static middleware(): Step {
    return (context, next) => {
      context.citrus = new citrus();
      next();
    };
  }

  constructor() {
    if (!this.checkCitrusID()) this.setCitrusID();
    document.addEventListener(
      'change:C0004',
      () => {
        if (context.onetrustConsents.C0004 !== 1) this.setCitrusID();
      },
      { capture: true },
    );
  }

  checkCitrusID() {
    return Boolean(storage.get(KEY));
  }

  setCitrusID() {
    storage.set(KEY, this.generateCitrusID());
  }

  generateCitrusID() {
    const draw = () => drawCharacter(Math.random() < 0.5 ? LETTERS : DIGITS);
    return Array.from({ length: 16 }, draw).join('');
  }
}

function drawCharacter(characters: string) {
  return characters[Math.floor(Math.random() * characters.length)];
}
