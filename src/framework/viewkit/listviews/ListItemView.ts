import { html } from 'lit-html';
import type { Model } from '../../backbone';
import { BaseView, type BaseViewOptions } from '../BaseView';
import type { ListView } from './ListView';

export interface ListItemViewOptions<Item extends Model = Model> extends BaseViewOptions<Item> {
  parentList?: ListView<Item>;
}

/** A row. It shows a model and follows its changes, until the list gives it another one. */
export class ListItemView<Item extends Model = Model> extends BaseView<Item> {
  declare options: ListItemViewOptions<Item>;
  parent?: ListView<Item>;

  constructor(options: ListItemViewOptions<Item> = {}) {
    super(options);
    this.parent = options.parentList;
    if (this.model) this.listenTo(this.model, 'change', this.render);
  }

  setModel(model: Item) {
    if (this.isNewModel(model)) return this;
    if (this.model) this.stopListening(this.model);
    this.model = model as this['model'];
    this.listenTo(model, 'change', this.render);
    return this;
  }

  /** Whether it shows this model already. */
  isNewModel(model: Item) {
    return model === this.model;
  }

  onRender(_rendered: boolean) {
    this.renderTemplate(html`<span>${String(this.model)}</span>`);
  }
}
