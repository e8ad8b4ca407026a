import { type BarView, type Model, PageView } from '#framework';

/** A bar that follows its page: the home page's one, for instance. */
type ActiveBar = BarView & { activate?(): void; deactivate?(): void };

/** A page that screen readers pass over, with its bar, while another page covers it. */
export class PageViewWithAriaHiddenHandler<TModel extends Model = Model> extends PageView<TModel> {
  getNavigationBar() {
    return (
      this.getSubView<ActiveBar>('homeBar') ?? (super.getNavigationBar() as ActiveBar | undefined)
    );
  }

  onActivate(isPush: boolean) {
    super.onActivate(isPush);
    this.getNavigationBar()?.activate?.();
    this.changeAriaHiddenOnEntirePage(false);
  }

  onDeactivate(options?: { closeKeyboard?: boolean }) {
    super.onDeactivate(options);
    this.getNavigationBar()?.deactivate?.();
    this.changeAriaHiddenOnEntirePage(true);
  }

  changeAriaHiddenOnEntirePage(isHidden: boolean) {
    this.el.ariaHidden = String(isHidden);
    const bar = this.getNavigationBar();
    if (bar) bar.el.ariaHidden = String(isHidden);
  }
}
