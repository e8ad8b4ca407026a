import type Backbone from 'backbone';
import { html } from 'lit-html';
import type { Collection, Model } from '../../backbone';
import type { ViewStack } from '../../viewstack/ViewStack';
import type { BaseView } from '../BaseView';
import { FieldView, type FieldViewOptions, type Label } from './FieldView';
import './LookupField.css';
import { LookupPage } from './LookupPage';

export interface LookupFieldOptions extends FieldViewOptions {
  field: string;
  /** What can be chosen. */
  collection: Collection;
  /** The attribute that is true on a chosen model. */
  selectField?: string;
  multiselect?: boolean;
  /** Title of the page with the list: the label, unless given. */
  title?: string;
  /** Closes the page after each choice. */
  autoClose?: boolean;
  /** False leaves out the search box, however long the list is. */
  enabledFilter?: boolean;
  searchPlaceholder?: string;
  searchCancelText?: string;
  /** How many rows the list keeps at a time. */
  placeholders?: number;
  lookupPageClass?: typeof LookupPage;
  lookupPageClassName?: string;
  /** The page's class when there is none of that name. */
  lookupPageAddClass?: string;
  lookupPageItemsPerRow?: number;
  lookupListItemHeight?: number;
  lookupListHeaderView?: BaseView;
  lookupListHeaderSize?: number;
  lookupListFooterView?: BaseView;
  lookupNavigationBarClassName?: string;
  lookupNavigationBarLeft?: Label;
  lookupNavigationBarRight?: Label;
  swipeBack?: boolean;
  animatePreviousView?: boolean;
  /** The stack that takes the page: that of the field's state, unless given. */
  viewstack?: ViewStack;
}

/**
 * Shows what is chosen of a collection. A tap opens the list to choose from.
 * Triggers "change" with the model whose choice changed, and "rightClick" with the event and the
 * page when the right side of the page's bar is tapped.
 */
export class LookupField extends FieldView {
  declare options: LookupFieldOptions;

  preinitialize() {
    super.preinitialize();
    this.tagName = 'button';
    this.attributes = { type: 'button' };
  }

  constructor(options: LookupFieldOptions) {
    super({ selectField: 'selected', ...options });
    this.listenTo(this.collection, `change:${this.options.selectField}`, this.onSelectChange);
    this.addEvents({ click: 'onClick' });
    this.debounce('onClick');
  }

  protected kitClass() {
    return 'ui-lookup-field';
  }

  onRender(rendered: boolean) {
    this.el.classList.toggle('selected', this.getSelectedModels().length > 0);
    super.onRender(rendered);
  }

  protected template() {
    const { field, label } = this.options;
    return html`
      <input type="hidden" data-field=${field}>
      <span class="label">${label}</span>
      <span class="value">${this.valueTemplate(this.getSelectedModels())}</span>`;
  }

  /** Shows what is chosen now: in the next frame, or at once. */
  renderSelectedValues(now = false) {
    if (now && this.rendered) this.onRender(true);
    else this.refresh();
    return this;
  }

  /** Hook: what the field shows of the chosen models. */
  protected valueTemplate(models: Model[]): Label {
    return models.map(String).join(', ');
  }

  /** Takes every choice back. Agreed name. */
  reset(options?: Backbone.ModelSetOptions) {
    const models = this.getSelectedModels();
    if (models.length === 0) return;
    for (const model of models) model.set(this.options.selectField!, false, options);
    this.renderSelectedValues();
    this.trigger('change');
  }

  onSelectChange(model: Model) {
    this.renderSelectedValues();
    this.trigger('change', model);
  }

  onClick() {
    const page = this.createPage();
    const { animatePreviousView = true } = this.options;
    this.listenTo(page, 'rightClick', (...event) => this.trigger('rightClick', ...event));
    page.viewstack.pushView(page, { animated: true, animatePreviousView });
  }

  private getSelectedModels() {
    return this.collection.where({ [this.options.selectField!]: true });
  }

  private createPage() {
    const { options } = this;
    const PageClass = options.lookupPageClass ?? LookupPage;
    return new PageClass({
      state: this.state,
      viewstack: options.viewstack,
      collection: this.collection,
      selectField: options.selectField,
      multiselect: options.multiselect,
      title: options.title ?? options.label,
      autoClose: options.autoClose,
      enabledFilter: options.enabledFilter,
      searchPlaceholder: options.searchPlaceholder ?? '',
      searchCancelText: options.searchCancelText ?? '',
      placeholders: options.placeholders,
      addClass: options.lookupPageClassName ?? options.lookupPageAddClass,
      itemsPerRow: options.lookupPageItemsPerRow,
      listItemHeight: options.lookupListItemHeight,
      listHeaderView: options.lookupListHeaderView,
      listHeaderSize: options.lookupListHeaderSize,
      listFooterView: options.lookupListFooterView,
      addClassNavigationBar: options.lookupNavigationBarClassName,
      navigationBarLeft: options.lookupNavigationBarLeft,
      navigationBarRight: options.lookupNavigationBarRight,
      swipeBack: options.swipeBack,
    });
  }
}
