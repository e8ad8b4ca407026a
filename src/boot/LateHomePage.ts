import { context, PageView, type PageViewOptions, type StackedView } from '#framework';
import { tabRoots } from './controllers/pages';

/** A link that leads nowhere leaves the shopper on the home page after so long, in ms. */
const PATIENCE = 3000;

/**
 * Lies below the screen that a link opens at the start, and makes way for the home page when the
 * shopper comes to it: no such screen waits for what the home page is made of.
 */
export class LateHomePage extends PageView {
  private timer = 0;

  constructor(options: PageViewOptions) {
    super({ ...options, animated: false, swipeBack: false });
  }

  onActivate(isPush: boolean) {
    super.onActivate(isPush);
    this.timer = window.setTimeout(() => this.makeWay(), isPush ? PATIENCE : 0);
  }

  onDeactivate() {
    super.onDeactivate();
    clearTimeout(this.timer);
  }

  private makeWay() {
    const { viewstack } = this;
    viewstack.popView(this);
    tabRoots.home(context, {}, () => {
      const page: (StackedView & { onNavigate?(): void }) | undefined = viewstack.getView();
      page?.onNavigate?.();
    });
  }
}
