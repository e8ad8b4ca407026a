import type { PaymentState } from './payments.ts';

interface TestCard {
  number: string;
  hint: string;
  state: PaymentState;
  isRevoked?: boolean;
}

/** Each ends in its own way. Any other card asks for the bank's code. */
export const testCards: TestCard[] = [
  { number: '4123 0000 1111 2228', hint: 'paga subito', state: 'approved' },
  { number: '5100 0000 2222 3331', hint: 'chiede il codice della banca', state: 'code' },
  { number: '4123 0000 3333 4446', hint: 'viene rifiutata', state: 'refused' },
  { number: '4123 0000 4444 5553', hint: 'la banca non risponde in tempo', state: 'waiting' },
  {
    number: '5100 0000 5555 6664',
    hint: 'viene rifiutata solo dopo il ritorno al negozio',
    state: 'approved',
    isRevoked: true,
  },
];

/** What the bank does with a card, by its last digits: more is not known of a saved one. */
export function askBank(number: string): Pick<TestCard, 'state' | 'isRevoked'> {
  const known = testCards.find(card => card.number.endsWith(number.slice(-4)));
  return { state: known?.state ?? 'code', isRevoked: known?.isRevoked };
}

const brands: [RegExp, string][] = [
  [/^4/, 'visa'],
  [/^(5[1-5]|2[2-7])/, 'master'],
  [/^3[47]/, 'amex'],
  [/^3[068]/, 'diners'],
  [/^(50|5[6-9]|6)/, 'maestro'],
];

export function findBrand(number: string) {
  return brands.find(([beginning]) => beginning.test(number))?.[1];
}

/** The last digit of a card's number follows from the others. */
export function isCardNumber(number: string) {
  const sum = [...number].reverse().reduce((sum, digit, index) => {
    const value = Number(digit) * (1 + (index % 2));
    return sum + (value > 9 ? value - 9 : value);
  }, 0);
  return /^\d{13,19}$/.test(number) && sum % 10 === 0;
}
