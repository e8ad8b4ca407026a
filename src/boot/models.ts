import type { Context, Next } from '../framework';
import { type Collections, Configuration, StaticPages } from '../shell';

/** The models that every screen shares. */
export function createModels(context: Context, next: Next) {
  context.configuration = new Configuration();
  context.categoriesIndex = new Map();
  context.categoriesIndexByUrl = new Map();
  context.collections = { staticPages: new StaticPages() } as Collections;
  next();
}
