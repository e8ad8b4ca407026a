/*
 * Places the comparison bar over different pages and tabs, and checks whether it shows and how far
 * it is raised. A real view stack holds the page, while the tabs are stubbed to name the active
 * tab and state.
 */
import { expect, test } from 'vitest';
import { AppView, type Context, context, PageView, State, ViewStack } from '#framework';
import type { Collections } from '#shell';
import { ComparedProducts } from '../models/ComparedProducts';
import { Product } from '../models/Product';
import { AppCompareBarView } from './AppCompareBarView';

class ProductPage extends PageView {
  get listName() {
    return 'product';
  }

  getFooterHeight() {
    return 100;
  }
}

class FoundPage extends PageView {
  get listName() {
    return 'productsSearch';
  }
}

// The last column is the resulting translate: a footer of 100 pixels raises the bar by as much,
// and undefined means that no bar is visible.
test.each([
  ['a list', 'search', PageView, '0px'],
  ['what was searched beside the profile', 'user', FoundPage, '0px'],
  ['a product of the wish list, above its own bar', 'user', ProductPage, '0px -100px'],
  ['the cart', 'cart', PageView, undefined],
])('with a product to compare, the bar on %s', (_case, tab, Page, place) => {
  const viewstack = new ViewStack();
  const state = new State({ viewstack });
  // The bar reads its products, tabs and states from the context while it is constructed, so they
  // have to be there first.
  Object.assign(context, {
    collections: { comparedProducts: new ComparedProducts() } as Collections,
    states: { [tab]: state },
    tabs: Object.assign(new AppView(), {
      getActiveState: () => state,
      getActiveTabName: () => tab,
    }),
  } as object as Context);
  viewstack.pushView(new Page({ state, animated: false }));
  const bar = new AppCompareBarView();
  // An element outside the document would never count as visible.
  document.body.replaceChildren(bar.el);
  context.collections.comparedProducts.add(new Product({ code: 'A1' }));
  bar.renderNow();
  const isVisible = bar.el.checkVisibility();
  expect(isVisible ? bar.el.style.translate : undefined).toBe(place);
});
