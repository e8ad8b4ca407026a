import { html } from 'lit-html';
import { ListItemView, type ListItemViewOptions } from './ListItemView';

export interface LookupListItemViewOptions extends ListItemViewOptions {
  /** The attribute that is true on a selected model. */
  selectedField: string;
}

/** A row with a check mark while its model is selected. */
export class LookupListItemView extends ListItemView {
  declare options: LookupListItemViewOptions;

  constructor(options: LookupListItemViewOptions) {
    super(options);
    this.el.tabIndex = 0;
    this.addEvents({ keydown: 'onKeyDown' });
  }

  onRender() {
    const isSelected = Boolean(this.model.get(this.options.selectedField));
    this.el.role = 'checkbox';
    this.el.ariaChecked = String(isSelected);
    this.el.classList.add('check');
    this.el.classList.toggle('selected', isSelected);
    this.renderTemplate(html`<span>${String(this.model)}</span><i class="icon-check"></i>`);
  }

  /** Enter and the space bar do what a tap does. */
  onKeyDown(event: KeyboardEvent) {
    if (event.key !== 'Enter' && event.key !== ' ') return;
    event.preventDefault();
    this.el.click();
  }
}
