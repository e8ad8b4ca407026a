import { RecentSearches } from '../catalogue/models/RecentSearches';
import type { Context, Next } from '../framework';
import { type Collections, Configuration, StaticPages } from '../shell';

/** The models that every screen shares. */
export function createModels(context: Context, next: Next) {
  context.configuration = new Configuration();
  context.categoriesIndex = new Map();
  context.categoriesIndexByUrl = new Map();
  const recentSearchesCollection = new RecentSearches();
  recentSearchesCollection.fetch();
  context.collections = { staticPages: new StaticPages(), recentSearchesCollection } as Collections;
  // Banks want to know which browser pays: "Mozilla/5.0".
  context.cache.set('userAgent', navigator.userAgent.match(/^([^(]*)[^(]\(/)?.[1] ?? '');
  next();
}
