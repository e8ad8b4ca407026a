/*
 * Awaits `update` with the app's context, then lists the items of the platform's search index as
 * buttons. A tap passes the item's identifier on to window.handleOpenURL as an address of the app.
 */
import { html } from 'lit-html';
import { context, PageView, type PageViewOptions } from '#framework';
import { type BrowserSearchIndex, platform, type SearchItem } from '#platform';
import { createPageBar, openPage } from '#shell';
import { update } from '../features/catalogue/models/loadSpotlight';
import type { ScreenExample } from './Example';
import './SearchIndexExample.css';

const searchItem = ({ identifier, title, description, picture }: SearchItem) => html`
  <button @click=${() => window.handleOpenURL(`zelvaro://${identifier}`)}>
    <img src=${picture ?? ''} alt="" loading="lazy">
    <span><b>${title}</b><br>${description}</span>
  </button>`;

/** What an iPhone's own search would find in the app. A tap opens it, as there. */
class SearchIndexPage extends PageView {
  constructor(options: PageViewOptions) {
    super(options);
    this.addSubView('navigationBar', createPageBar(this, { center: 'SearchIndex' }));
  }

  addClass() {
    return 'search-index-example overflow-scroll';
  }

  async onRender() {
    // Has to finish first: the items are read once below, and nothing here draws the list again
    // when they change.
    await update(context);
    // The cast checks nothing. With an index that has no `items`, the next line would throw.
    const { items } = platform.searchIndex as BrowserSearchIndex;
    this.renderTemplate([...items.values()].map(searchItem));
  }
}

export const searchIndexExample: ScreenExample = {
  title: 'SearchIndex',
  open: () => openPage(place => new SearchIndexPage(place)),
};
