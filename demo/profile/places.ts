import { towns as largeTowns } from '../stores/chain/towns.ts';
import { streetNames } from '../stores/map/streets.ts';

/** A town as the address service knows it. */
export interface Town {
  name: string;
  province: string;
  provinceName: string;
  postalCodes: string[];
}

/** The republic counts as one town, and as a province that no list has. */
const sanMarino: Town = {
  name: 'Repubblica di San Marino',
  province: 'SM',
  provinceName: 'San Marino',
  postalCodes: Array.from({ length: 10 }, (_, last) => `4789${last}`),
};

/** The larger ones, the largest first. */
export const towns: Town[] = [...largeTowns, sanMarino];

/** One of each province. */
export const provinces = [...new Map(towns.map(town => [town.province, town])).values()];

/** Every town has all of them. */
export const streets = streetNames.map(name => `Via ${name}`);

/** So many houses stand in each street. */
export const houseCount = 300;

/** Capitals, accents and marks make no difference. */
export function simplify(text: string) {
  return text
    .normalize('NFD')
    .replace(/[^\p{Letter}\d ]/gu, '')
    .trim()
    .toLowerCase();
}

export function isSame(one: string, other: string) {
  return simplify(one) === simplify(other);
}
