const amount = new Intl.NumberFormat('it-IT', {
  minimumFractionDigits: 2,
  maximumFractionDigits: 2,
  useGrouping: 'always', // Italian groups only from 10.000 on by itself
});

/** An amount in euro as the app shows it: "€ 1.234,50". */
export function money(value: number) {
  return `€ ${amount.format(value)}`;
}
