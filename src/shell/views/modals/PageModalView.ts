import {
  NavigationModalView,
  type NavigationModalViewOptions,
  OsBarView,
  type PageView,
  type State,
} from '#framework';
import { AppNavigationView } from '../AppNavigationView';

/** What a page must know of the place where it opens. */
export interface Place {
  state: State;
  /** "modal" for the first page of a dialog. */
  layout?: string;
  swipeBack?: boolean;
  animated?: boolean;
}

export interface PageModalViewOptions extends NavigationModalViewOptions {
  createPage(place: Place): PageView;
}

/** A dialog around one page. Whatever that page opens stays inside, and it closes with that page. */
export class PageModalView extends NavigationModalView {
  declare options: PageModalViewOptions;

  constructor(options: PageModalViewOptions) {
    super({ navigationViewClass: AppNavigationView, ...options });
    const viewstack = this.state.get('viewstack')!;
    this.listenTo(viewstack, 'popped', () => {
      if (viewstack.size() === 0) this.close();
    });
  }

  onRender(rendered: boolean) {
    super.onRender(rendered);
    if (!rendered) this.showPage(this.options.createPage);
  }

  protected showPage(createPage: PageModalViewOptions['createPage']) {
    const { state } = this;
    const page = createPage({ state, layout: 'modal', swipeBack: false, animated: false });
    page.viewstack.pushView(page);
    const bar = page.getBar();
    if (bar instanceof OsBarView) this.el.ariaLabelledByElements = [bar.center];
  }
}
