import type { Collection, Model } from '../../backbone';
import type { ListItemViewOptions } from './ListItemView';
import { type ListSelection, ListView, type ListViewOptions } from './ListView';
import { LookupListItemView } from './LookupListItemView';
import './LookupListView.css';

export interface LookupListViewOptions extends ListViewOptions {
  /** False lets only one model be selected. */
  multiselect: boolean;
  /** The attribute that is true on a selected model. */
  selectedField: string;
  /** The whole collection, when the list shows a part of it. */
  originalCollection?: Collection;
}

/** A list to choose from. Triggers "selected" with the tapped row. */
export class LookupListView extends ListView {
  declare options: LookupListViewOptions;

  constructor(options: Partial<LookupListViewOptions> = {}) {
    super(options);
    const defaults: Partial<LookupListViewOptions> = {
      multiselect: true,
      selectedField: 'selected',
    };
    this.setDefaultOptions(defaults);
  }

  protected kitClass() {
    return 'ui-list-view ui-lookup-list-view';
  }

  getListItemViewAtIndexWithOptions(_index: number, options: ListItemViewOptions) {
    const { selectedField } = this.options;
    return new LookupListItemView({ ...options, selectedField });
  }

  onSelectItem(selection: ListSelection, done: () => void) {
    this.select(selection.view.model);
    this.trigger('selected', selection);
    done();
  }

  private select(model: Model) {
    const { multiselect, selectedField, originalCollection = this.collection } = this.options;
    if (multiselect) {
      model.set(selectedField, !model.get(selectedField));
    } else {
      originalCollection.findWhere({ [selectedField]: true })?.set(selectedField, false);
      model.set(selectedField, true);
    }
  }
}
