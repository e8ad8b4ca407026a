/*
 * Shows a group's value as plain text, so markup in it appears literally, and marks the element
 * with the index the group had when the view was created.
 */
import { BaseView, type BaseViewOptions } from '../BaseView';

export interface ListGroupViewOptions extends BaseViewOptions {
  group: unknown;
  index: number;
}

/** The header of a group: its value as text. */
export class ListGroupView extends BaseView {
  declare options: ListGroupViewOptions;

  constructor(options: ListGroupViewOptions) {
    super(options);
    this.el.classList.add(`group-${options.index}`);
  }

  addClass() {
    return 'ui-list-group';
  }

  onRender() {
    this.el.textContent = String(this.options.group);
  }
}
