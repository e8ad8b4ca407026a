import { AppCollection, AppModel, env, type FetchOptions } from '#framework';

interface Rating {
  /** From 0 to 5. */
  rating: number;
}

interface RevooReviewAttributes {
  /** Only the first is about this product. */
  products: { rating?: Partial<Rating>; review?: string }[];
  customer?: { display_name?: string; display_location?: string };
  /** When it was published. */
  last_updated_date?: string;
  /** Further facts by name, such as the date of the purchase. */
  aux?: { key: string; value: string }[];
}

export class RevooReview extends AppModel<RevooReviewAttributes> {}

interface RevooFacetAttributes {
  /** The average, and what it is made of. */
  rating: Rating & { product: { count: number; attributes?: (Rating & { name: string })[] } };
}

/** What all reviews of a product say together. */
export class RevooFacet extends AppModel<RevooFacetAttributes> {}

/** What the service answers for a product. */
export interface RevooAnswer {
  reviews: RevooReviewAttributes[];
  /** Missing as long as nobody has rated the product. */
  summary?: RevooFacetAttributes;
  policy: {
    /** Markup. */
    text: string;
    url: string;
  };
}

/** The newest reviews of a product, by a service that checks whether their writers have bought it. */
export class RevooReviews extends AppCollection<RevooReview> {
  facets?: RevooFacet;
  /** How the service treats reviews, as markup, and the page where it tells more. */
  reviewsTooltipMessage = '';
  reviewsLandingPageUrl = '';
  /** All reviews of the product, on the service's own web site. */
  redirectReviewsUrl: string;
  private productId: string;

  preinitialize() {
    this.model = RevooReview;
  }

  constructor(reviews: RevooReviewAttributes[] | undefined, options: { productId: string }) {
    super(reviews, options);
    this.productId = options.productId;
    this.redirectReviewsUrl = `${env.REEVOO_WEBSITE_LINK_PRODUCT}/${this.getPath()}`;
  }

  url() {
    return `${env.REEVOO_API}/${this.getPath()}/reviews`;
  }

  fetch(options?: FetchOptions) {
    const account = btoa(`${env.REEVOO_USER}:${env.REEVOO_PASSWORD}`);
    const headers = { Authorization: `Basic ${account}` };
    return super.fetch({ hybris: false, headers, ...options });
  }

  isReadable(answer?: Partial<RevooAnswer>) {
    return Array.isArray(answer?.reviews);
  }

  parse({ reviews, summary, policy }: RevooAnswer) {
    this.facets = summary && new RevooFacet(summary);
    this.reviewsTooltipMessage = policy.text;
    this.reviewsLandingPageUrl = policy.url;
    return reviews;
  }

  private getPath() {
    return `${env.REEVOO_TRKREF}/products/${encodeURIComponent(this.productId)}`;
  }
}
