/*
 * Puts together a page with a titled bar that has no back button and, as its content, the category
 * list. Before it becomes active, it triggers an event on the shared state that asks for the
 * navigation bar colour `C0`.
 */
import { __, type PageViewOptions } from '../../framework';
import { AppSearchBarView, PageViewWithAriaHiddenHandler } from '../../shell';
import { CategoriesView } from './CategoriesView';

/** The first page of the search tab. */
export class SearchPage extends PageViewWithAriaHiddenHandler {
  private categories = new CategoriesView();

  constructor(options: PageViewOptions) {
    super(options);
    const { state } = this;
    const bar = new AppSearchBarView({ state, center: __('Cerca'), hideBackButton: true });
    this.addSubView('navigationBar', bar);
    this.addSubView('categories', this.categories);
  }

  addClass() {
    return 'search overflow-scroll';
  }

  get listName() {
    return 'search';
  }

  onBeforeActivate(isPush: boolean, animated: boolean) {
    super.onBeforeActivate(isPush, animated);
    this.state?.trigger('navigationbar:color', 'C0');
  }

  onRender(rendered: boolean) {
    // One append is enough: the list then redraws inside its own element, so later renders leave
    // it alone.
    if (!rendered) this.el.append(this.categories.render().el);
  }
}
