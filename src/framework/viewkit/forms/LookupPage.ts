/*
 * Builds a page with a bar, a list of a collection's models and, for a long list, a search box.
 * The constructor creates these views, and the first render puts the box and the list in the page.
 * A text from the box goes to `onSearchFilter`, which gives the list either the whole collection
 * or a second one that holds the matches. Being chosen is an attribute of the model itself, so a
 * choice made among the matches also counts in the whole collection.
 */
import { html } from 'lit-html';
import { Collection, type Model } from '../../backbone';
import { search } from '../../search';
import { __ } from '../../translate';
import type { BaseView } from '../BaseView';
import { LookupListView } from '../listviews/LookupListView';
import { OsBarView } from '../navigations/OsBarView';
import { PageView, type PageViewOptions } from '../PageView';
import type { Label } from './FieldView';
import './LookupPage.css';
import { SearchFilterView } from './SearchFilterView';

export interface LookupPageOptions extends PageViewOptions {
  title?: Label;
  /** The attribute that is true on a chosen model. */
  selectField?: string;
  multiselect?: boolean;
  /** Closes the page after each choice. */
  autoClose?: boolean;
  /** False leaves out the search box, however long the list is. */
  enabledFilter?: boolean;
  searchPlaceholder?: string;
  searchCancelText?: string;
  placeholders?: number;
  itemsPerRow?: number;
  listItemHeight?: number;
  listHeaderView?: BaseView;
  listHeaderSize?: number;
  listFooterView?: BaseView;
  addClassNavigationBar?: string;
  navigationBarLeft?: Label;
  navigationBarRight?: Label;
}

/** From here on a list has a search box. */
const LONG_LIST = 11;

/**
 * A list to choose from, with a search box when it is long. Triggers "rightClick" with the event and
 * the page when the right side of its bar is tapped.
 */
export class LookupPage extends PageView {
  declare options: LookupPageOptions;

  private navigationBar: OsBarView;
  private searchFilter?: SearchFilterView;
  private list: LookupListView;
  /** What the search finds. */
  private found = new Collection();

  constructor(options: LookupPageOptions) {
    super(options);
    // Must come before the views are created, since the methods that create them read these values
    // from `this.options`.
    this.setDefaultOptions({
      title: __('Lookup'),
      selectField: 'selected',
      multiselect: true,
      enabledFilter: true,
      listItemHeight: 44,
      addClassNavigationBar: 'ui-lookup-page-navigation-bar back-bar',
      navigationBarLeft: html`<i class="icon-arrow-left" aria-label=${__('Indietro')}></i>`,
    });
    this.navigationBar = this.createNavigationBar();
    this.list = this.createList();
    this.addSubView('navigationBar', this.navigationBar).addSubView('lookupListView', this.list);
    // The length is looked at once, here. A collection of 11 models gets a box; one that has 10
    // now and grows later stays without.
    if (this.options.enabledFilter && this.collection.length >= LONG_LIST) {
      this.searchFilter = this.createSearchFilter();
      this.addSubView('searchFilter', this.searchFilter);
    }
  }

  protected kitClass() {
    return 'ui-page ui-lookup-page';
  }

  getNavigationBar() {
    return this.navigationBar;
  }

  onRender(rendered: boolean) {
    // The views are put in place once. A later render of the page doesn't append or render them
    // again.
    if (rendered) return;
    // The order of this array is the order on the page: the box above the list.
    for (const view of [this.searchFilter, this.list]) {
      if (!view) continue;
      this.el.append(view.el);
      view.render();
    }
  }

  /** Shows the models whose text has every word. */
  onSearchFilter(text: string) {
    // For an empty text the matches are none, but the list shows everything, because it gets the
    // whole collection back. The empty array just makes `found` let go of the matches of the
    // search before.
    const models = text ? this.collection.filter(model => matches(model, text)) : [];
    // Silent, so no "reset" goes out for this step; the list learns of the new matches from
    // `setCollection` on the next line.
    this.found.reset(models, { silent: true });
    this.list.setCollection(text ? this.found : this.collection);
  }

  onSelectedItem() {
    if (this.options.autoClose) this.close();
  }

  onDestroy() {
    this.found.reset(); // the models would go on telling it what happens to them
    super.onDestroy();
  }

  private createNavigationBar() {
    const { title, addClassNavigationBar, navigationBarLeft, navigationBarRight } = this.options;
    const bar = new OsBarView({
      state: this.state,
      viewstack: this.viewstack,
      addClass: addClassNavigationBar,
      left: navigationBarLeft,
      center: html`<span class="title">${title}</span>`,
      right: navigationBarRight && html`<button type="button">${navigationBarRight}</button>`,
    });
    // The bar's event is passed on with the page as second argument. That is how listeners of the
    // page, and those of the field that opened it, get hold of the page.
    if (navigationBarRight) {
      this.listenTo(bar, 'rightClick', event => this.trigger('rightClick', event, this));
    }
    return bar;
  }

  private createSearchFilter() {
    const { searchPlaceholder, searchCancelText } = this.options;
    const box = new SearchFilterView({
      placeholder: searchPlaceholder,
      cancelText: searchCancelText,
    });
    // Typing gives "digit"; Enter, setting and clearing give "filter". Both carry the text as
    // first argument, so one method serves them.
    this.listenTo(box, 'digit filter', this.onSearchFilter);
    // A finger that moves over the page puts the keyboard away. The listener is passive, so the
    // browser doesn't have to wait for it before it scrolls.
    this.el.addEventListener('touchmove', () => this.closeKeyboard(), { passive: true });
    return box;
  }

  private createList() {
    const { options } = this;
    const list = new LookupListView({
      state: this.state,
      collection: this.collection,
      originalCollection: this.collection,
      selectedField: options.selectField,
      multiselect: options.multiselect,
      itemHeight: options.listItemHeight,
      itemsPerRow: options.itemsPerRow,
      placeholders: options.placeholders,
      headerView: options.listHeaderView,
      headerSize: options.listHeaderSize,
      footerView: options.listFooterView,
      emptyText: __('Nessun risultato'),
    });
    this.listenTo(list, 'selected', this.onSelectedItem);
    return list;
  }
}

/**
 * A model with `toSearchString` can be found by other words than those it shows. An empty string
 * from it counts as its text; just null or undefined fall back to `String(model)`.
 */
function matches(model: Model & { toSearchString?(): string }, text: string) {
  return search.typedWords(text, model.toSearchString?.() ?? String(model));
}
