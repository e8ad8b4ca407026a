import { AppCollection, AppModel, calledOff, type FetchOptions, toPlainLetters } from '#framework';
import { type AutocompleteQuery, EgonAddress, type EgonRecord, readRecords } from './EgonAddresses';

export interface SuggestionQuery {
  /** What the shopper has typed. */
  query: string;
  /** The two letters of the chosen province, if there is one. */
  district: string;
  town?: string;
}

interface SyncOptions extends FetchOptions {
  data: SuggestionQuery & Record<string, unknown>;
  success(records: EgonRecord[]): void;
  error(failure: unknown): void;
}

/** A town, or a street in it. */
export class PlaceSuggestion extends AppModel<EgonRecord> {
  getTown() {
    return this.get('DSXOBJCNL') ?? '';
  }

  getDistrict() {
    return this.get('DSXSGXDPT') ?? '';
  }

  getStreet() {
    return this.get('DSXOBJSTR') ?? '';
  }
}

/** Places that the address service knows, for a form that names provinces by their letters. */
abstract class PlaceSuggestions extends AppCollection<PlaceSuggestion> {
  private newestQuery?: SuggestionQuery;

  preinitialize() {
    this.model = PlaceSuggestion;
  }

  /** Only the newest text counts. */
  sync(_method: string, _list: object, { data, success, error }: SyncOptions) {
    this.newestQuery = data;
    this.search(data).then(
      records => (data === this.newestQuery ? success(records) : error(calledOff)),
      error,
    );
    return undefined as never; // Backbone's types ask for a request.
  }

  protected abstract search(query: SuggestionQuery): Promise<EgonRecord[]>;
}

export class TownSuggestions extends PlaceSuggestions {
  protected search({ query, district }: SuggestionQuery) {
    return findTowns(query, district);
  }
}

export class StreetSuggestions extends PlaceSuggestions {
  protected async search({ query, district, town = '' }: SuggestionQuery) {
    const towns = await findTowns(town, district);
    const typed = toPlainLetters(town);
    const found = towns.find(({ DSXOBJCNL = '' }) => toPlainLetters(DSXOBJCNL) === typed);
    const egonCodeTown = String(found?.CDPOBJCNL?.lValue ?? '');
    return findPlaces({ searchType: 'street', digit: query, egonCodeTown });
  }
}

async function findTowns(digit: string, district: string) {
  const towns = await findPlaces({ searchType: 'locality', digit });
  return towns.filter(({ DSXSGXDPT }) => !district || DSXSGXDPT === district);
}

function findPlaces(query: AutocompleteQuery) {
  return new Promise<EgonRecord[]>((resolve, reject) => {
    new EgonAddress().getEgonAutocomplete({}, query, ({ status, resp }) => {
      if (status === 'ERROR') reject(resp);
      else resolve(readRecords(resp.value, query.searchType) ?? []);
    });
  });
}
