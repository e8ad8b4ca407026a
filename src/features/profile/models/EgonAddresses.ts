import { AppCollection, AppModel, type Backbone } from '#framework';

/** What the shopper is looking for. */
export type SearchType = 'locality' | 'department' | 'zip' | 'street';

/** A code or a number, as the service writes it. */
interface Code {
  lValue: string | number;
}

/** A place that the service knows: as much of it as was asked for. */
export interface EgonRecord {
  /** The postal code. */
  CDXZIP?: string;
  /** The province, and its two letters. */
  DSXOBJDPT?: string;
  DSXSGXDPT?: string;
  /** The town: its name, that in a list, and a place inside it that stands before that. */
  DSXOBJCNL?: string;
  DSXABBCNL?: string;
  DSXOBJDS1?: string;
  DSXOBJSTR?: string;
  /** The number of the house, and what follows it. */
  NRPNUMCIV?: Code;
  DSXESP?: string;
  CDPOBJCNL?: Code;
  CDPOBJDPT?: Code;
  CDPOBJSTR?: Code;
}

/** The codes of the places chosen so far. They narrow what is found next. */
export interface PlaceCodes {
  egonCodeTown?: string;
  egonCodeProv?: string;
  egonCodeStreet?: string;
}

export interface AutocompleteQuery extends PlaceCodes {
  searchType: SearchType;
  /** What the shopper has typed. */
  digit: string;
}

export interface NormalizeQuery {
  /** The province, by its name or by its letters. */
  district?: string | null;
  town?: string | null;
  street?: string | null;
  civic?: string | null;
  zip?: string | null;
  /** At whose door. */
  at?: string | null;
}

export interface NormalizedAddress {
  city: string;
  civic: string;
  department: string;
  departmentSig: string;
  street: string;
  zipCode: string;
  /** "0" for a part that the service doesn't know. */
  egonCodeCity: string;
  egonCodeCivic: string;
  egonCodeDepartment: string;
  egonCodeStreet: string;
}

export interface AddressSuggestion {
  street: string;
  civic: string;
  zipCode: string;
  city: string;
  department: string;
}

export interface NormalizationResult {
  /** Whether the service knows the address. */
  status: 'OK' | 'KO';
  normalizedAddress?: NormalizedAddress;
  /** Doubts about the number of the house. */
  warnings?: object[];
  suggestions?: AddressSuggestion[];
  /** Whether the address can't be used as it is. */
  blocker?: boolean;
}

/** What became of a request: the answer, or the request that failed. */
export type EgonAnswer<Answer> =
  { status: 'OK'; resp: Answer } | { status: 'ERROR'; resp: JQuery.jqXHR };

type EgonCallback<Answer> = (answer: EgonAnswer<Answer>) => void;

/** The list of an answer, by what was looked for. */
const lists: Record<SearchType, [area: string, list: string]> = {
  locality: ['LOC_AREA_OUT', 'LOC'],
  department: ['DPT_AREA_OUT', 'DPT'],
  zip: ['ZIP_AREA_OUT', 'ZIP'],
  street: ['STR_AREA_OUT', 'STR'],
};

const sanMarinoPostalCodes = [
  '47892',
  '47893',
  '47894',
  '47895',
  '47896',
  '47897',
  '47898',
  '47890',
  '47899',
  '47891',
];

/** A client of the service that knows the addresses of Italy. */
export class EgonAddress extends AppModel {
  /** No answer has it: every request is a new one. */
  preinitialize() {
    this.idAttribute = 'field';
  }

  url() {
    return `${this.composeBaseURL()}/egon/`;
  }

  /** Finds the places that begin with what was typed. */
  getEgonAutocomplete(
    attributes: object,
    query: AutocompleteQuery,
    callback: EgonCallback<{ value?: string }>,
  ) {
    const { searchType, digit } = query;
    const search = new URLSearchParams({ searchType, digit });
    const url = `${this.url()}autocomplete?${search}${this.getEgonCode(query)}`;
    this.set(attributes);
    this.fetch({ url, ...answer(callback) });
  }

  /** Corrects an address, or says what is wrong with it. */
  normalizeEgonAddress(
    attributes: object,
    { district, town, street, civic, zip, at }: NormalizeQuery,
    callback: EgonCallback<NormalizationResult>,
  ) {
    const search = new URLSearchParams({
      department: district ?? '',
      town: town ?? '',
      street: street ?? '',
      civic: civic ?? '',
      zip: zip ?? '',
      ...(at && { at }),
    });
    this.set(attributes);
    this.save(null, { url: `${this.url()}normalize?${search}`, ...answer(callback) });
  }

  /** The part of the query that narrows the search to a town or a province. */
  getEgonCode({ searchType, egonCodeTown, egonCodeProv }: Omit<AutocompleteQuery, 'digit'>) {
    const codes = { street: egonCodeTown, locality: egonCodeProv } as Record<SearchType, string>;
    const code = codes[searchType];
    return code ? `&${new URLSearchParams({ egonCode: code })}` : '';
  }
}

export class EgonAddresses extends AppCollection<EgonAddress> {
  preinitialize() {
    this.model = EgonAddress;
  }
}

/** The places in an answer. None when it holds no such list. */
export function readRecords(value: string | undefined, searchType: SearchType) {
  const [area, list] = lists[searchType];
  const answer = value ? JSON.parse(value) : {};
  return answer[area]?.[list] as EgonRecord[] | undefined;
}

/** The place of a postal code among those of San Marino, or -1. */
export function checkIfCAPbelongsToSanMarino(postalCode: string) {
  return sanMarinoPostalCodes.indexOf(postalCode);
}

export function isSanMarino(town: string | null | undefined) {
  return town?.toLowerCase() === 'repubblica di san marino';
}

function answer<Answer>(callback: EgonCallback<Answer>): Backbone.PersistenceOptions {
  return {
    success: (_client: unknown, resp: Answer) => callback({ status: 'OK', resp }),
    error: (_client: unknown, resp: JQuery.jqXHR) => callback({ status: 'ERROR', resp }),
  };
}
