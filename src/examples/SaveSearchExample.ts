/*
 * Opens a page with 'smart tv' in its bar and a SaveSearchView below, over a SearchProducts that
 * has this query but no records.
 */
import { PageView } from '#framework';
import { createPageBar, openPage } from '#shell';
import { SearchProducts } from '../features/catalogue/models/SearchProducts';
import { SaveSearchView } from '../features/catalogue/views/SaveSearchView';
import type { ScreenExample } from './Example';

export const saveSearchExample: ScreenExample = {
  title: 'SaveSearchView',
  open: () =>
    openPage(place => {
      const page = new PageView(place);
      const collection = new SearchProducts([], { query: 'smart tv' });
      const bar = new SaveSearchView({ collection });
      page.addSubView('navigationBar', createPageBar(page, { center: 'smart tv' }));
      page.addSubView('saveSearch', bar);
      // The bar's element goes straight into the page's own, before openPage gets the page.
      page.el.append(bar.render().el);
      return page;
    }),
};
