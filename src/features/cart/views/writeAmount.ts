import type { Money } from '../../catalogue/models/BaseProduct';

/** An amount as the server writes it, without what stands before it: "Da € 99,00" gives "99,00". */
export function writeAmount(price?: Money) {
  return price?.formattedValue.replace(/^.*?€/, '').trim() ?? '';
}
