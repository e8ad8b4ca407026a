let amounts: Intl.NumberFormat | undefined;

/** An amount in euro as the app shows it: "€ 1.234,50". */
export function money(value: number) {
  // Made for the first amount: it takes a slow phone 50 ms, which would hold the start up.
  amounts ??= new Intl.NumberFormat('it-IT', {
    minimumFractionDigits: 2,
    maximumFractionDigits: 2,
    useGrouping: 'always', // Italian groups only from 10.000 on by itself
  });
  return `€ ${amounts.format(value)}`;
}
