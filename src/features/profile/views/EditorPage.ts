import { __, type BaseView, type Model, PageView, type PageViewOptions } from '#framework';
import { createPageBar, hideInfoBanner, type PageBarOptions } from '#shell';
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

  /** The server has what the form says. */
  protected takeOver() {
    this.options.originalModel.set(this.options.model.attributes);
  }
}
