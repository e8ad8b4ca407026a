/*
 * Turns the groups of a layout into header elements in normal flow, reusing views between
 * renderings. Each margin starts at the end of the header before: with headers of 30 pixels and
 * two rows of 50 between them, the second gets a margin of 100 and starts at 130.
 */
import type { Model } from '../../backbone';
import type { BaseView } from '../BaseView';
import type { Group } from './ListLayout';
import type { ListView } from './ListView';

interface Header {
  group: unknown;
  view: BaseView;
}

/** The group headers of a list, one below the other: their margins leave room for the rows. */
export class ListGroups<Item extends Model> {
  readonly el = document.createElement('div');
  private headers: Header[] = [];

  constructor(private list: ListView<Item>) {
    this.el.className = 'listview-groups-container';
  }

  /** Headers of groups that are still there are kept. */
  render(groups: Group[]) {
    const [size, margin] = this.list.isVertical()
      ? (['height', 'marginTop'] as const)
      : (['width', 'marginLeft'] as const);
    const unused = new Set(this.headers);
    this.headers = groups.map(({ group, ...place }, index) => {
      // A group may occur twice, as in A, B, A. Taking a header out of `unused` once it is matched
      // keeps two places from sharing one view.
      const known = [...unused].find(header => header.group === group);
      if (known) unused.delete(known);
      const header = known ?? this.createHeader(group, index);
      header.view.el.style[size] = `${place.size}px`;
      header.view.el.style[margin] = `${place.margin}px`;
      header.view.render();
      return header;
    });
    for (const { view } of unused) view.destroy();
    // Also puts kept headers into their new order, on which the margins depend.
    this.el.replaceChildren(...this.headers.map(({ view }) => view.el));
  }

  destroy() {
    for (const { view } of this.headers) view.destroy();
  }

  private createHeader(group: unknown, index: number): Header {
    const { state } = this.list;
    return { group, view: this.list.getListGroupViewWithOptions({ group, index, state }) };
  }
}
