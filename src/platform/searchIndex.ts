/** What the phone's own search finds and shows. */
export interface SearchItem {
  /** The group that it belongs to, such as "example.zelvaro.app.offers". */
  domain: string;
  /** The route that opens it. */
  identifier: string;
  title: string;
  description: string;
  picture?: string;
  keywords: string[];
  /** In minutes. */
  lifetime: number;
}

/** What an iPhone lets its own search find in the app. */
export interface SearchIndex {
  init(): void;
  /** Adds items, or replaces those with the same identifier. */
  add(items: SearchItem[]): Promise<void>;
  clear(domains: string[]): Promise<void>;
}

/** Keeps them in memory: an example lists them. */
export class BrowserSearchIndex implements SearchIndex {
  readonly items = new Map<string, SearchItem>();

  init() {}

  async add(items: SearchItem[]) {
    for (const item of items) this.items.set(item.identifier, item);
  }

  async clear(domains: string[]) {
    for (const { identifier, domain } of this.items.values()) {
      if (domains.includes(domain)) this.items.delete(identifier);
    }
  }
}
