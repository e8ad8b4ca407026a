import type { EgonRecord, SearchType } from '../../src/features/profile/models/EgonAddresses';
import { provinces, simplify, streets, type Town, towns } from './places.ts';

const longestList = 10;

/** The list of an answer, by what was looked for. */
const areas: Record<SearchType, [area: string, list: string]> = {
  locality: ['LOC_AREA_OUT', 'LOC'],
  department: ['DPT_AREA_OUT', 'DPT'],
  zip: ['ZIP_AREA_OUT', 'ZIP'],
  street: ['STR_AREA_OUT', 'STR'],
};

interface Query {
  searchType: SearchType;
  digit: string;
  /** Of the town whose streets are looked for, or of the province whose towns are. */
  egonCode?: string;
}

/** The places that begin with these letters, as the service packs them. */
export function autocomplete({ searchType, digit, egonCode }: Query) {
  const [area, list] = areas[searchType];
  const records = finders[searchType](simplify(digit), egonCode).slice(0, longestList);
  return { value: JSON.stringify({ [area]: { [list]: records } }) };
}

const finders: Record<SearchType, (text: string, egonCode?: string) => EgonRecord[]> = {
  locality: (text, egonCode) =>
    towns
      .filter(town => !egonCode || codeOf(provinces, town.province) === egonCode)
      .filter(town => simplify(town.name).startsWith(text))
      .map(describeTown),
  department: text =>
    provinces.filter(town => simplify(town.provinceName).startsWith(text)).map(describeProvince),
  zip: text =>
    towns
      .filter(town => town.postalCodes.includes(text))
      .map(town => ({ ...describeTown(town), CDXZIP: text })),
  // The same street is in every town: without one there is nothing to say.
  street(text, egonCode) {
    const town = towns[Number(egonCode) - 1];
    if (!town) return [];
    return streets
      .filter(street => hasWord(street, text))
      .map(street => ({
        ...describeTown(town),
        DSXOBJSTR: street,
        CDPOBJSTR: { lValue: streets.indexOf(street) + 1 },
      }));
  },
};

function describeProvince({ province, provinceName }: Town): EgonRecord {
  return {
    DSXOBJDPT: provinceName,
    DSXSGXDPT: province,
    CDPOBJDPT: { lValue: codeOf(provinces, province) },
  };
}

function describeTown(town: Town): EgonRecord {
  return {
    ...describeProvince(town),
    // A large town has many.
    CDXZIP: town.postalCodes.length === 1 ? town.postalCodes[0] : undefined,
    DSXOBJCNL: town.name,
    DSXABBCNL: town.name,
    CDPOBJCNL: { lValue: String(towns.indexOf(town) + 1) },
  };
}

function codeOf(list: Town[], province: string) {
  return String(list.findIndex(town => town.province === province) + 1);
}

/** "Via Roma" is found by "via r" and by "rom". */
function hasWord(street: string, text: string) {
  return ` ${simplify(street)}`.includes(` ${text}`);
}
