import type {
  AddressSuggestion,
  NormalizationResult,
  NormalizedAddress,
} from '../../src/features/profile/models/EgonAddresses';
import { houseCount, isSame, provinces, simplify, streets, type Town, towns } from './places.ts';

export interface TypedAddress {
  /** By its name or by its letters. */
  department: string;
  town: string;
  street: string;
  civic: string;
  zip: string;
}

/** Says what the service thinks of an address. README.md in `demo/` has one for each answer. */
export function normalize(typed: TypedAddress): NormalizationResult {
  const town = towns.find(({ name }) => isSame(name, typed.town));
  if (!town) return { status: 'KO', suggestions: [] };
  if (!isInProvince(town, typed.department)) return { status: 'KO', blocker: true };

  const street = findStreet(typed.street);
  const hasPostalCode = town.postalCodes.includes(typed.zip);
  if (!street || !hasPostalCode) {
    return { status: 'KO', suggestions: suggest(typed, town, street, hasPostalCode) };
  }

  const number = Number.parseInt(typed.civic, 10);
  const normalizedAddress = describe(typed, town, street);
  if (!(number <= houseCount)) {
    const unknown = { ...normalizedAddress, civic: '', egonCodeCivic: '0' };
    return { status: 'KO', normalizedAddress: unknown, warnings: [{ field: 'civic' }] };
  }
  // The service knows the house, and not the door.
  if (/\D/.test(typed.civic)) {
    return { status: 'OK', normalizedAddress, warnings: [{ field: 'civic' }] };
  }
  const isExact = street === typed.street && town.name === typed.town;
  return isExact ? { status: 'OK' } : { status: 'OK', normalizedAddress };
}

function isInProvince({ province, provinceName }: Town, department: string) {
  return isSame(provinceName, department) || isSame(province, department);
}

/** The kind of the street may be missing or shortened: "v. Roma". */
function findStreet(text: string) {
  const name = simplify(text).replace(/^(via|v) /, '');
  return streets.find(street => isSame(street, `via ${name}`));
}

function describe({ civic, zip }: TypedAddress, town: Town, street: string): NormalizedAddress {
  return {
    city: town.name,
    civic,
    department: town.provinceName,
    departmentSig: town.province,
    street,
    zipCode: zip,
    egonCodeCity: String(towns.indexOf(town) + 1),
    egonCodeCivic: String(Number.parseInt(civic, 10)),
    egonCodeDepartment: String(
      provinces.findIndex(({ province }) => province === town.province) + 1,
    ),
    egonCodeStreet: String(streets.indexOf(street) + 1),
  };
}

/** The typed street with a postal code of the town, or streets that begin alike. */
function suggest(
  { street: typedStreet, civic, zip }: TypedAddress,
  town: Town,
  street: string | undefined,
  hasPostalCode: boolean,
): AddressSuggestion[] {
  const beginning = simplify(typedStreet)
    .replace(/^(via|v) /, '')
    .slice(0, 3);
  const alike = streets.filter(other => simplify(other).startsWith(`via ${beginning}`));
  const zipCodes = hasPostalCode ? [zip] : town.postalCodes.slice(0, street ? 3 : 1);
  return (street ? [street] : alike).flatMap(found =>
    zipCodes.map(zipCode => ({
      street: found,
      civic,
      zipCode,
      city: town.name,
      department: town.provinceName,
    })),
  );
}
