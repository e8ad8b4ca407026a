import type { AddressAttributes } from './Address';
import {
  type AddressSuggestion,
  EgonAddress,
  type EgonAnswer,
  type NormalizationResult,
  type NormalizedAddress,
  type NormalizeQuery,
} from './EgonAddresses';

/** What the address service makes of an address. */
interface Verdict {
  /** The address can be used; the shopper has to choose another one or to insist; it is refused. */
  next: 'use' | 'choose' | 'refuse';
  /** What the address takes over. */
  changes: Partial<AddressAttributes>;
  suggestions?: AddressSuggestion[];
}

/** What the service is asked about, of an address or of a shopper. */
type Place = Partial<Record<PlaceField, string | null>>;

type PlaceField =
  'districtName' | 'district' | 'town' | 'streetName' | 'streetNumber' | 'postalCode' | 'note';

/** Asks the service about an address. Without an answer the address stands as it was typed. */
export function normalizeAddress(address: Place) {
  const query: NormalizeQuery = {
    district: address.districtName || address.district,
    town: address.town,
    street: address.streetName,
    civic: address.streetNumber,
    zip: address.postalCode,
    at: address.note,
  };
  return new Promise<Verdict>(resolve => {
    new EgonAddress().normalizeEgonAddress({}, query, answer => resolve(judge(answer)));
  });
}

export function judge(answer: EgonAnswer<NormalizationResult>): Verdict {
  const { status, normalizedAddress, warnings, suggestions, blocker } =
    answer.status === 'OK' ? answer.resp : ({} as Partial<NormalizationResult>);
  // Doubts about an earlier number are over.
  const corrections = normalizedAddress
    ? takeOver(normalizedAddress, warnings)
    : { warnings: undefined };

  if (status === 'OK') {
    const isDoubtful = corrections.warnings !== undefined;
    const normalizeStatus = isDoubtful ? 'NOT_NORMALIZED' : 'NORMALIZED';
    return { next: 'use', changes: { ...corrections, normalizeStatus } };
  }
  if (status !== 'KO') return { next: 'use', changes: { normalizeStatus: 'ERROR' } };
  if (blocker && !suggestions) return { next: 'refuse', changes: {} };
  return {
    next: normalizedAddress && lacksOnlyNumber(normalizedAddress) ? 'use' : 'choose',
    changes: { ...corrections, normalizeStatus: 'NOT_NORMALIZED' },
    suggestions,
  };
}

/** What the service leaves empty, such as a number that it doesn't know, stays as it was typed. */
function takeOver(address: NormalizedAddress, warnings: object[] = []) {
  const { egonCodeCity, egonCodeCivic, egonCodeDepartment, egonCodeStreet } = address;
  const corrections: Partial<AddressAttributes> = {
    town: address.city,
    streetNumber: address.civic,
    districtName: address.department,
    district: address.departmentSig,
    streetName: address.street,
    postalCode: address.zipCode,
    egonCodeCity,
    egonCodeCivic,
    egonCodeDepartment,
    egonCodeStreet,
  };
  const known = Object.entries(corrections).filter(([, value]) => value);
  return {
    ...(Object.fromEntries(known) as Partial<AddressAttributes>),
    warnings: warnings.length > 0 ? warnings : undefined,
  };
}

function lacksOnlyNumber(address: NormalizedAddress) {
  const { egonCodeCity, egonCodeCivic, egonCodeDepartment, egonCodeStreet } = address;
  const others = [egonCodeCity, egonCodeDepartment, egonCodeStreet];
  return egonCodeCivic === '0' && !others.includes('0');
}
