import {
  __,
  AppCollection,
  type Backbone,
  calledOff,
  context,
  env,
  type FetchOptions,
  type LoadMoreCallback,
  type LoadMoreOptions,
} from '#framework';
import { AdServer } from './AdServer';
import type { SearchQuery, SearchResult } from './Algolia';
import { algoliaInfoByCanvasCode } from './AlgoliaQuery';
import { Facet, type FacetCounts, Facets, type PriceStatistics } from './Facets';
import { getStaticFacets } from './facetTables';
import { type FilterMap, writeFilters } from './filters';
import {
  fetchHybrisAlgoliaFilterFacets,
  HybrisAlgoliaFilterFacets,
} from './HybrisAlgoliaFilterFacets';
import { SearchProduct, type SearchProductAttributes } from './SearchProduct';

export type Sort = 'relevance' | 'price_asc' | 'price_desc';

/** What a request leaves out stays as it was in the last one. */
export type SearchRequest = {
  /** A new query drops the filters. Saved searches may hold null in place of an empty one. */
  query?: string | null;
  /** What the shopper has chosen. */
  filters?: FilterMap;
  /** What the list is about, such as a category. */
  fixedFilters?: FilterMap;
  /** Such as "discountPercentage>=50". */
  numericFilters?: string[];
  sort?: Sort;

  /** The facets to count: those that the retailer has chosen, unless given. */
  facets?: string[] | '*';
  /** 20 unless given. */
  pageSize?: number;
  /** Counted from 0. */
  currentPage?: number;
  /** The keys of the categories whose rules the search service applies. */
  ruleContexts?: string[];
};

interface SearchOptions extends Omit<FetchOptions, 'data'> {
  data?: SearchRequest;
}

/** How Backbone hears of the answer. */
interface SyncOptions extends SearchOptions {
  success(products: object[]): void;
  error(failure: unknown): void;
}

type Hit = SearchProductAttributes;

const indexes = {
  relevance: 'ALGOLIA_RELEVANCE_INDEX',
  price_asc: 'ALGOLIA_PRICE_ASC_INDEX',
  price_desc: 'ALGOLIA_PRICE_DESC_INDEX',
} as const;

/** The search service takes no longer list of names. */
const MAX_FACETS = 100;

/** How long a search waits for what it can do without, in ms. */
const PATIENCE = 2000;

/** So many products are made in a frame while the list scrolls. */
const MODELS_IN_A_FRAME = 4;

const emptyRequest: SearchRequest = {
  query: '',
  filters: {},
  fixedFilters: {},
  numericFilters: [],
  sort: 'relevance',
};

/**
 * The products that a search finds, behind every list of products. Of several searches at a time
 * only the newest fills the list.
 *
 * Triggers "sync:facets:finished" once it has read which facets its category or canvas offers.
 * Agreed names.
 */
export class SearchProducts extends AppCollection<SearchProduct> {
  static readonly SORT_RELEVANCE = 'relevance';
  static readonly SORT_PRICE_ASC = 'price_asc';
  static readonly SORT_PRICE_DESC = 'price_desc';

  lastQuery = '';
  lastSort: Sort = 'relevance';
  lastFixedFilters: FilterMap = {};
  lastNumericFilters: string[] = [];

  /** What the list can be narrowed by. */
  facets = new Facets();
  /** On all pages, without the sponsored ones. */
  numberOfHits = 0;
  /** Knows how to explain the sponsored products of this list. */
  adServerModel = new AdServer();

  moreToLoad = false;
  private chosenFilters: FilterMap = {};
  /** Whether the shopper has chosen something else since the last search. */
  private hasNewChoice = false;
  private newestSearch?: SearchOptions;
  /** What the list shows the hits of. */
  private shownRequest?: SearchRequest;
  private shownQuery?: SearchQuery;

  static getAvailableSorts(): Record<Sort, string> {
    return {
      relevance: __('Rilevanza'),
      price_asc: __('Prezzo crescente'),
      price_desc: __('Prezzo decrescente'),
    };
  }

  preinitialize() {
    this.model = SearchProduct;
  }

  /** Made with a request, it is searched for by a `fetch` without data. */
  constructor(models: object[] = [], request: SearchRequest = {}) {
    super();
    this.add(models);
    this.remember(request);
    this.listenTo(this.facets, 'change:selected', () => {
      this.hasNewChoice = true;
    });
  }

  /** All filters of the last search. */
  get lastFilters(): FilterMap {
    return { ...this.chosenFilters, ...this.lastFixedFilters };
  }

  fetch(options: SearchOptions = {}) {
    if (!options.loadMore) this.remember(options.data ?? {});
    return super.fetch(options);
  }

  /** Adds the next page, unless there is none or another search is on its way. */
  loadMore(first?: LoadMoreOptions | LoadMoreCallback, second: LoadMoreCallback = () => {}) {
    const callback = typeof first === 'function' ? first : second;
    if (!this.shownQuery || !this.moreToLoad || this.fetching) {
      setTimeout(() => callback(null, false, 0));
      return;
    }
    const previousLength = this.length;
    this.fetch({
      loadMore: true,
      remove: false,
      merge: false, // what was sponsored on the first page stays so
      success: () => callback(null, this.moreToLoad, this.length - previousLength, previousLength),
      error: (_products, failure) => callback(failure),
    });
  }

  /** Asks the search service, where other lists ask the commerce server. */
  sync(_method: string, _collection: object, options: SyncOptions) {
    this.newestSearch = options;
    this.trigger('request', this, null, options);
    const search = options.loadMore ? this.searchNextPage(options) : this.search(options);
    search.then(options.success, failure => {
      if (options !== this.newestSearch) return options.error(calledOff);
      // The old products stay on show, and what is asked for next begins from them.
      if (this.shownRequest) this.remember(this.shownRequest);
      options.error(failure);
    });
    return undefined as never; // Backbone's types ask for a request.
  }

  /** Forgets the last search as well, unless it is a search that brings the models. */
  reset(models?: object[], options: Backbone.CollectionFetchOptions = {}) {
    if (!options.parse) {
      this.newestSearch = undefined;
      this.shownRequest = undefined;
      this.shownQuery = undefined;
      this.remember(emptyRequest);
      this.facets.setFilters({}, options);
      context.collections.hybrisAlgoliaFilterFacets = new HybrisAlgoliaFilterFacets();
    }
    return super.reset(models, options);
  }

  /** Chooses these filters and no others, for the next `fetch`. */
  setFilters(filters: FilterMap, options?: Backbone.Silenceable) {
    this.chosenFilters = filters;
    this.facets.setFilters(this.lastFilters, options);
    return this;
  }

  resetFilters(options?: Backbone.Silenceable) {
    return this.setFilters({}, options);
  }

  getFacets() {
    return this.facets;
  }

  getLastQuery() {
    return this.lastQuery;
  }

  getLastFilters() {
    return this.lastFilters;
  }

  getLastFixedFilters() {
    return this.lastFixedFilters;
  }

  getLastSort() {
    return this.lastSort;
  }

  /** What the shopper has chosen by now. */
  getFilters() {
    return this.facets.getFilters();
  }

  /** What the retailer offers to narrow this list by, or else any list. */
  getConfiguredFacets() {
    const {
      hybrisAlgoliaFilterFacets: own,
      allHybrisAlgoliaFilterFacets: all = new HybrisAlgoliaFilterFacets(),
    } = context.collections;
    return own?.length && own.categoryCode === getSubject(this.lastFilters) ? own : all;
  }

  /** Enough to repeat the last search with a new list. */
  getQueryAndFilters(): SearchRequest {
    return {
      query: this.lastQuery,
      filters: this.chosenFilters,
      fixedFilters: this.lastFixedFilters,
      sort: this.lastSort,
    };
  }

  private remember(request: SearchRequest) {
    const { fixedFilters } = request;
    this.hasNewChoice = false;
    const query = (request.query === undefined ? this.lastQuery : request.query) ?? '';
    const presentFilters = query === this.lastQuery ? this.chosenFilters : {};
    this.lastQuery = query;
    this.lastSort = request.sort ?? this.lastSort;
    this.lastNumericFilters = request.numericFilters ?? this.lastNumericFilters;

    // A link can filter by facets that are never offered: what it chose there, nobody could repeat.
    const filters = Object.entries(request.filters ?? presentFilters);
    const isOffered = ([name]: [string, unknown]) => Facet.isSelectable(name);
    this.chosenFilters = Object.fromEntries(filters.filter(isOffered));
    this.lastFixedFilters = {
      ...(!fixedFilters && this.lastFixedFilters),
      ...Object.fromEntries(filters.filter(filter => !isOffered(filter))),
      ...fixedFilters,
    };
  }

  private async search(options: SearchOptions) {
    const { lastQuery: query, lastFilters: filters, lastNumericFilters: numericFilters } = this;
    const { facets, pageSize, currentPage = 0, ruleContexts = [] } = options.data ?? {};
    const indexName = env[indexes[this.lastSort]];
    const canvasCode = getCode(filters, 'canvas.code');
    const [offeredFacets, canvas] = await Promise.all([
      comeSoon(this.listOfferedFacets(getSubject(filters)), '*'),
      canvasCode ? comeSoon(algoliaInfoByCanvasCode(canvasCode), undefined) : undefined,
    ]);
    const params = {
      page: currentPage,
      hitsPerPage: pageSize || 20,
      facets: facets ?? offeredFacets,
      numericFilters,
      ruleContexts: canvas?.pk ? [...ruleContexts, canvas.pk] : ruleContexts,
    };

    const queries = addFilters({ indexName, query, params }, filters);
    const [results, ads] = await Promise.all([
      context.algolia.search<Hit>(queries),
      // Rarely in vain: most searches find something.
      currentPage === 0 ? comeSoon(this.requestAds(query, filters), []) : [],
    ]);
    const { hits, nbHits } = results[0]!;
    const sponsored = hits.length > 0 ? ads : [];
    if (options !== this.newestSearch) return this.models; // too late: the list stays as it is

    this.numberOfHits = nbHits;
    this.shownRequest = { ...this.getQueryAndFilters(), numericFilters };
    this.updateFacets(results);
    this.notePage(queries[0]!, hits);
    return [...sponsored, ...leaveOut(sponsored, hits)];
  }

  private async searchNextPage(options: SearchOptions) {
    const { params, ...query } = this.shownQuery!;
    const nextQuery = { ...query, params: { ...params, page: params.page! + 1 } };
    const [result] = await context.algolia.search<Hit>([nextQuery]);
    const products = await this.makeModels(result!.hits);
    if (options !== this.newestSearch) return this.models;

    this.notePage(nextQuery, result!.hits);
    return products;
  }

  /** The list goes on scrolling meanwhile. What it has already stays a record. */
  private async makeModels(hits: Hit[]) {
    const products: (Hit | SearchProduct)[] = [];
    for (const [index, hit] of hits.entries()) {
      if (index % MODELS_IN_A_FRAME === 0) await new Promise(requestAnimationFrame);
      products.push(this.has(hit.code) ? hit : new SearchProduct(hit, { parse: true }));
    }
    return products;
  }

  /** A full page may have another one behind it. */
  private notePage(query: SearchQuery, hits: Hit[]) {
    this.shownQuery = query;
    this.moreToLoad = hits.length === query.params.hitsPerPage;
  }

  /** The facets that the retailer has chosen for a category or canvas, or else all. */
  private async listOfferedFacets(code?: string): Promise<string[] | '*'> {
    if (!code) return '*';
    let facets = context.collections.hybrisAlgoliaFilterFacets;
    if (facets?.categoryCode !== code) {
      facets = await fetchHybrisAlgoliaFilterFacets(code);
      if (facets.length > 0) this.trigger('sync:facets:finished');
    }
    const names = [...getStaticFacets(), ...facets.pluck('code')];
    return facets.length > 0 && names.length <= MAX_FACETS ? names : '*';
  }

  /** Only a search for words, or a whole category or canvas, has sponsored products. */
  private requestAds(searchTerm: string, filters: FilterMap) {
    const [name, ...otherNames] = Object.keys(filters);
    if (!name) return searchTerm ? this.adServerModel.requestAds({ searchTerm }) : [];
    if (otherNames.length > 0 || !/categories|canvas/.test(name)) return [];
    return this.adServerModel.requestAds({ searchTerm, categoryCode: getCode(filters, name) });
  }

  private updateFacets(results: SearchResult[]) {
    // What is chosen meanwhile is about to be searched for.
    const filters = this.hasNewChoice
      ? { ...this.getFilters(), ...this.lastFixedFilters }
      : this.lastFilters;
    // The queries behind the first one know better about their own facet.
    const counts: Record<string, FacetCounts | PriceStatistics> = Object.assign(
      {},
      ...results.map(({ facets }) => facets),
    );
    // What is chosen stays in sight, also without a hit.
    for (const [name, values] of Object.entries(filters)) {
      counts[name] = { ...Object.fromEntries(values.map(value => [value, 0])), ...counts[name] };
    }
    if (counts.facetPrice) {
      const { facetPrice } = Object.assign({}, ...results.map(result => result.facets_stats));
      const [range] = filters.facetPrice ?? [];
      counts.facetPrice = { ...facetPrice, valueLow: range?.[0], valueHigh: range?.[1] };
    }
    this.facets.setCounts(counts);
    this.facets.setFilters(filters, { silent: true });
  }
}

/**
 * Narrows a query. For each facet that something is chosen of, a further query counts its values
 * without that choice: the shopper sees what the alternatives would bring.
 */
function addFilters(query: SearchQuery, filters: FilterMap) {
  const narrow = (filters: FilterMap, params?: SearchQuery['params']) => ({
    ...query,
    params: { ...query.params, ...params, filters: writeFilters(filters) },
  });
  const countQueries = Object.keys(filters)
    .filter(Facet.isSelectable)
    .map(name => {
      const { [name]: _chosen, ...otherFilters } = filters;
      return narrow(otherFilters, { hitsPerPage: 0, facets: [name] });
    });
  return [narrow(filters), ...countQueries];
}

/** The shopper waits for the list: what doesn't come soon is left out. */
function comeSoon<Answer>(answer: Answer | Promise<Answer>, otherwise: Answer) {
  const silence = new Promise<Answer>(resolve => setTimeout(resolve, PATIENCE, otherwise));
  return Promise.race([answer, silence]);
}

/** The canvas or the category that has facets of its own. */
function getSubject(filters: FilterMap) {
  return getCode(filters, 'canvas.code') ?? getCode(filters, 'categories.lvl3');
}

function getCode(filters: FilterMap, name: string) {
  return filters[name]?.[0] as string | undefined;
}

/** The hits that aren't sponsored. The list may know one of them as sponsored until now. */
function leaveOut(sponsored: Hit[], hits: Hit[]) {
  const codes = sponsored.map(({ code }) => code);
  return hits
    .filter(({ code }) => !codes.includes(code))
    .map(hit => ({ ...hit, sponsored: false, productAdsId: undefined }));
}
