import { OsBarView, PageView, type PageViewOptions } from '../framework';

interface PlainPageOptions extends PageViewOptions {
  title: string;
}

/** Stands in a tab whose own screen is not built yet. */
export class PlainPage extends PageView {
  constructor(options: PlainPageOptions) {
    super(options);
    const bar = new OsBarView({ state: this.state, center: options.title, hideBackButton: true });
    this.addSubView('navigationBar', bar);
  }
}
