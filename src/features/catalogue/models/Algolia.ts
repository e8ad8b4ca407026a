import { ajax, env, type Step } from '#framework';
import { paths } from '../../../../config/paths';
import { type FilterMap, readSearchAddress, writeFilters } from './filters';

declare module '../../../framework/context' {
  interface Context {
    algolia: Algolia;
  }
}

interface AlgoliaOptions {
  appId: string;
  apiKey: string;
}

export interface SearchQuery {
  indexName: string;
  /** The words to find; without any it finds everything. */
  query: string;
  params: {
    /** Counted from 0. */
    page?: number;
    hitsPerPage?: number;
    /** The facets to count, or "*" for all. */
    facets?: string[] | '*';
    /** Such as "(manufacturerName:'Nubelo' OR manufacturerName:'Sonavia')". */
    filters?: string;
    /** Such as "discountPercentage>=50". */
    numericFilters?: string[];
    ruleContexts?: string[];
  };
}

export interface SearchResult<Hit = object> {
  hits: Hit[];
  /** How many there are on all pages. */
  nbHits: number;
  /** How many hits have each value of a facet. */
  facets?: Record<string, Record<string, number>>;
  facets_stats?: Record<string, { min: number; max: number }>;
}

/** The hosted search service. */
export class Algolia {
  static middleware(options: AlgoliaOptions): Step {
    return (context, next) => {
      context.algolia = new Algolia(options);
      next();
    };
  }

  constructor(private options: AlgoliaOptions) {
    if (!options.appId) throw new Error('Algolia APP ID is not defined');
    if (!options.apiKey) throw new Error('Algolia API KEY is not defined');
  }

  /** Sends all queries in one request, and answers their results in the same order. */
  search<Hit = object>(requests: SearchQuery[]) {
    const { appId, apiKey } = this.options;
    return new Promise<SearchResult<Hit>[]>((resolve, reject) => {
      ajax<{ results: SearchResult<Hit>[] }>(
        env.ALGOLIA_URL + paths.searchQueries,
        JSON.stringify({ requests }),
        {
          contentType: 'application/json',
          headers: { 'x-search-application-id': appId, 'x-search-api-key': apiKey },
          timeout: 10_000, // the whole app is covered meanwhile
        },
        (error, answer) => (error ? reject(error) : resolve(answer!.results)),
      );
    });
  }

  /** Writes filters as the service reads them. Agreed name. */
  filterBuilder(filters: FilterMap) {
    return writeFilters(filters);
  }

  /** Numeric filters it reads as they are. Agreed name. */
  numericFilterBuilder(filters: string[]) {
    return filters;
  }

  /** Reads the search that an address of the web site stands for. */
  getFiltersFromQueryString(address: string) {
    return readSearchAddress(address);
  }
}
