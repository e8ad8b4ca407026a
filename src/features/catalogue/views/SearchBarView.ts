import { __, BarView, type BarViewOptions, type Movement, SearchFilterView } from '#framework';
import { report } from '#shell';

interface SearchBarViewOptions extends BarViewOptions {
  placeholder?: string;
}

/**
 * The bar of the search tab: all of it is the search field, whose events it passes on. Its namesake
 * in `home` slides in from the top. Agreed names, both.
 */
export class SearchBarView extends BarView {
  declare options: SearchBarViewOptions;

  readonly search: SearchFilterView;

  constructor(options: SearchBarViewOptions = {}) {
    super(options);
    const { placeholder = '' } = options;
    this.search = new SearchFilterView({
      placeholder,
      cancelText: __('Annulla'),
      hideCancelOnBlur: false, // the panels stay, too
      barcode: false,
    });
    this.addSubView('search', this.search);
    for (const name of ['active', 'digit', 'filter', 'cancel']) {
      this.listenTo(this.search, name, text => this.trigger(name, text));
    }
    this.listenTo(this.search, 'filter', searchTerm => report('viewSearchResults', { searchTerm }));
    this.el.style.opacity = '0'; // until its first movement
  }

  protected kitClass() {
    return 'ui-navigation-bar ui-search-navigation-bar';
  }

  onRender(rendered: boolean) {
    if (!rendered) this.el.append(this.search.render().el);
  }

  /** Agreed name. */
  setFilter(text: string) {
    this.search.setFilter(text);
  }

  setFocus() {
    this.search.setFocus();
  }

  cancel() {
    this.search.cancel();
  }

  /** Under a finger it comes back as slowly as the bar above it goes. */
  move(percent: number, type: Movement) {
    this.fade(this.el, percent, type === BarView.RESTORE ? BarView.POP : type);
    return this;
  }
}
