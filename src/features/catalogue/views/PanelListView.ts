import { ListView, type ListViewOptions, type Model } from '#framework';

/** The rows of a panel below a search field. Triggers "emptyClick" for a tap beside them. */
export abstract class PanelListView<Item extends Model> extends ListView<Item> {
  constructor(options: Partial<ListViewOptions<Item>>) {
    super({ itemHeight: 44, ...options });
    this.addEvents({ click: 'onClick' });
  }

  onClick({ target }: Event) {
    if (!this.findItemView(target as Element)) this.trigger('emptyClick');
  }
}
