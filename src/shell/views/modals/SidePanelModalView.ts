import { PageModalView, type PageModalViewOptions } from './PageModalView';
import './SidePanelModalView.css';

export interface SidePanelModalViewOptions extends PageModalViewOptions {
  /** The class of the category that colours it. */
  categoryClass?: string;
}

/** At the right edge of a tablet: a page that would cover the screen on a phone. */
export class SidePanelModalView extends PageModalView {
  declare options: SidePanelModalViewOptions;

  constructor(options: SidePanelModalViewOptions) {
    super(options);
    this.el.classList.add(options.categoryClass ?? 'c0-category-color');
  }

  protected kitClass() {
    return `${super.kitClass()} side-panel-modal`;
  }

  onCancel() {
    this.close();
  }
}
