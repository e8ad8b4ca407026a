import { PageView, type PageViewOptions } from '#framework';
import { createPageBar } from '../createPageBar';
import { createRetry } from './createRetry';

export interface RetryPageOptions extends PageViewOptions {
  /** Opens the page anew that could not be loaded. */
  retry(): void;
}

/** Stands in place of a page that could not be loaded. */
export class RetryPage extends PageView {
  constructor(options: RetryPageOptions) {
    super(options);
    this.addSubView('navigationBar', createPageBar(this, {}));
    const retry = createRetry(() => {
      this.viewstack.popView(this);
      options.retry();
    });
    this.addSubView('retry', retry);
  }

  onRender() {
    this.el.append(this.getSubView('retry')!.render().el);
  }
}
