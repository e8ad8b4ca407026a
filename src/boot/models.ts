import { type Context, type Next, pubsub, WrongCategoryError } from '#framework';
import { type Collections, Configuration, StaticPages } from '#shell';
import { ComparedProducts } from '../features/catalogue/models/ComparedProducts';
import { RecentSearches } from '../features/catalogue/models/RecentSearches';

/** The models that every screen shares. */
export function createModels(context: Context, next: Next) {
  context.configuration = new Configuration();
  context.categoriesIndex = new Map();
  context.categoriesIndexByUrl = new Map();
  const recentSearchesCollection = new RecentSearches();
  recentSearchesCollection.fetch();
  const comparedProducts = new ComparedProducts();
  comparedProducts.on('error', tellRefusal);
  context.collections = {
    staticPages: new StaticPages(),
    recentSearchesCollection,
    comparedProducts,
  } as Collections;
  // Banks want to know which browser pays: "Mozilla/5.0".
  context.cache.set('userAgent', navigator.userAgent.match(/^([^(]*)[^(]\(/)?.[1] ?? '');
  next();
}

/** Why a product can't join the comparison. One of another category may begin a new one. */
function tellRefusal(_products: ComparedProducts, refusal: Error) {
  const isStranger = refusal instanceof WrongCategoryError;
  if (isStranger) pubsub.trigger('notify', refusal, { view: 'NotificationStartNewCompareView' });
  else pubsub.trigger('error', refusal);
}
