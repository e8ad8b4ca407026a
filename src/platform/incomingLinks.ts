export interface IncomingLink {
  /** Of a short link. */
  deepLink?: string;
  /** Of a page of the retailer's site. */
  $link?: { url?: string };
}

type LinkListener = (link?: IncomingLink) => void;

/** Short links that lead into the app, or first to its installation. */
export interface DynamicLinkService {
  onDynamicLink?(listener: LinkListener): void;
  /** The link that started the app. */
  getDynamicLink?(): Promise<IncomingLink | undefined>;
}

/** Links to the retailer's site that the system hands to the app. */
export interface UniversalLinkService {
  route(
    patterns: Record<string, { target: string; parent: string }>,
    onMatch: LinkListener,
    onMismatch: LinkListener,
  ): void;
}
