import { __, type BaseView, context, type Model, PageView, type PageViewOptions } from '#framework';
import { createPageBar, hideInfoBanner, type PageBarOptions } from '#shell';
import { Address } from '../models/Address';
import './profileForms.css';

export interface EditorPageOptions<TModel extends Model> extends PageViewOptions<TModel> {
  /** A copy, which the form edits. */
  model: TModel;
  /** Takes over what the server has accepted. */
  originalModel: TModel;
  /** "large" in the dialog of a tablet. */
  layout?: string;
}

/** The sub-view "form" below a bar with "Salva", which waits for the first edit. */
export abstract class EditorPage<TModel extends Model = Model> extends PageView<TModel> {
  declare options: EditorPageOptions<TModel>;

  protected barColor = 'C0';
  protected saveButton = document.createElement('button');

  constructor(options: EditorPageOptions<TModel>, title: string, barOptions?: PageBarOptions) {
    super(options);
    this.saveButton.textContent = __('Salva');
    this.saveButton.disabled = true;
    const bar = createPageBar(this, {
      center: title,
      right: this.saveButton,
      layout: options.layout,
      ...barOptions,
    });
    this.addSubView('navigationBar', bar);
    this.listenTo(bar, 'rightClick', () => !this.saveButton.disabled && this.onSave());
  }

  abstract onSave(): void;

  addClass() {
    return 'profile-page overflow-scroll';
  }

  onRender(rendered: boolean) {
    if (!rendered) this.el.append(this.getSubView<BaseView>('form')!.render().el);
  }

  onBeforePop() {
    hideInfoBanner();
    this.closeKeyboard();
    super.onBeforePop();
  }

  protected enableSave() {
    this.saveButton.disabled = false;
  }

  /** The server has what the form says. A cart that was to go to this address follows. */
  protected async takeOver() {
    const { originalModel, model } = this.options;
    if (model instanceof Address) {
      // Whatever fails here, the address is saved: the checkout shows where the cart goes.
      await context.cart?.replaceAddress(originalModel.id, model).catch(() => {});
    }
    originalModel.set(model.attributes);
  }
}
