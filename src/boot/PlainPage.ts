import { IosBarView, PageView, type PageViewOptions } from '../framework';

interface PlainPageOptions extends PageViewOptions {
  title: string;
}

/** Stands in a tab whose own screen is not built yet. */
export class PlainPage extends PageView {
  private bar: IosBarView;

  constructor(options: PlainPageOptions) {
    super(options);
    this.bar = new IosBarView({ state: this.state, center: options.title, hideBackButton: true });
    this.addSubView('navigationBar', this.bar);
  }

  getNavigationBar() {
    return this.bar;
  }
}
