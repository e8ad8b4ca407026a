import { AppCollection, AppModel, ask, type Context, context, type Next } from '#framework';
import { setDynamicPLPMessage } from '#shell';

declare module '../../../shell/collections' {
  interface Collections {
    /** Of the category or canvas that was searched last. */
    hybrisAlgoliaFilterFacets: HybrisAlgoliaFilterFacets;
    /** Of all categories. */
    allHybrisAlgoliaFilterFacets: HybrisAlgoliaFilterFacets;
  }
}

interface FilterFacetAttributes {
  /** The name of the facet, such as "manufacturerName". */
  code: string;
  facetName?: string;
  visible: boolean;
  /** Whether it is offered right above the list. */
  suggestionFacet?: boolean;
}

interface FilterFacetsAnswer {
  facets?: FilterFacetAttributes[];
  /** Markup that explains the crossed-out prices, and the data for the page with more about them. */
  priceCalculationLabel?: string;
  priceCalculationInfo?: unknown;
}

/** A facet that the retailer has chosen for a category or canvas. */
export class HybrisAlgoliaFilterFacet extends AppModel<FilterFacetAttributes> {
  preinitialize() {
    this.idAttribute = 'code';
  }
}

export class HybrisAlgoliaFilterFacets extends AppCollection<HybrisAlgoliaFilterFacet> {
  /** Empty for the facets of all categories. */
  categoryCode: string;

  preinitialize() {
    this.model = HybrisAlgoliaFilterFacet;
  }

  constructor(models?: object[], { categoryCode = '' } = {}) {
    super(models);
    this.categoryCode = categoryCode;
  }

  url() {
    return `${this.composeBaseURL()}/algolia/facets`;
  }

  params() {
    return { categoryCode: this.categoryCode };
  }

  parse(answer: FilterFacetsAnswer | FilterFacetAttributes[]) {
    if (Array.isArray(answer)) return answer.filter(({ visible }) => visible);

    const { facets = [], priceCalculationLabel, priceCalculationInfo } = answer;
    if (priceCalculationLabel) {
      setDynamicPLPMessage('app:plpDynamicMsg', priceCalculationLabel);
    }
    if (priceCalculationInfo) {
      setDynamicPLPMessage('app:plpModalContent', JSON.stringify(priceCalculationInfo));
    }
    return facets.filter(({ visible }) => visible);
  }
}

/** Makes the facets of a category or canvas the current ones. There are none when that fails. */
export async function fetchHybrisAlgoliaFilterFacets(code: string) {
  const facets = new HybrisAlgoliaFilterFacets([], { categoryCode: code });
  context.collections.hybrisAlgoliaFilterFacets = facets;
  const network = `algolia:filter:facets:${code}`;
  await ask(options => facets.fetch({ ...options, network })).catch(() => {});
  return facets;
}

/** Reads which facets the lists of all categories offer, without waiting for them. */
export function fetchAllHybrisAlgoliaFilterFacets({ collections }: Context, next: Next) {
  collections.allHybrisAlgoliaFilterFacets ??= new HybrisAlgoliaFilterFacets();
  collections.allHybrisAlgoliaFilterFacets.fetch({ network: 'algolia:filter:facets:all' });
  next();
}
