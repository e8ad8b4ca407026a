import { AppModel, LocalCacheCollection, search } from '#framework';

declare module '../../../shell/collections' {
  interface Collections {
    /** All provinces. */
    districts: Districts;
    /** Those that a search has found. */
    districtsFiltered: Districts;
  }
}

export interface DistrictAttributes {
  /** Such as "MI". */
  code: string;
  /** Such as "Milano". */
  description: string;
  latitude: number;
  longitude: number;
  /** The path of its page on the web site. */
  storeLocatorUrl: string;
}

/** A province of Italy. */
export class District extends AppModel<DistrictAttributes> {
  preinitialize() {
    this.idAttribute = 'code';
  }

  toString() {
    return this.get('description');
  }

  toSearchString() {
    return `${this.get('description')} ${this.get('code')}`;
  }
}

export class Districts extends LocalCacheCollection<District> {
  preinitialize() {
    this.model = District;
  }

  url() {
    return `${this.composeBaseURL()}/districts`;
  }

  params() {
    return { fields: 'FULL' };
  }

  parse(answer: { districts?: object[] }) {
    return answer.districts ?? [];
  }

  search(text: string) {
    return this.filter(district => search.typedWords(text, district.toSearchString()));
  }

  /** Finds a province by its exact name, as it stands in the address of a store. */
  getByDescription(description: string) {
    return this.findWhere({ description });
  }
}
