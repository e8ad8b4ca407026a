import { AppView, type BaseViewOptions, guardTaps, type Model } from '#framework';
import './ButtonView.css';

/** The base of the buttons: what lies around one, such as a tile, hears nothing of its taps. */
export abstract class ButtonView<
  TModel extends Model = Model,
  Options extends BaseViewOptions<TModel> = BaseViewOptions<TModel>,
> extends AppView<TModel> {
  declare options: Options;
  private tapOnce = guardTaps(() => this.onTap());

  preinitialize() {
    super.preinitialize();
    this.tagName = 'button';
    this.attributes = { type: 'button' };
    this.events = { click: 'onClick' };
  }

  constructor(options: Options) {
    super(options);
  }

  protected kitClass() {
    return `${super.kitClass()} button-view`;
  }

  protected abstract onTap(): void;

  onClick(event: Event) {
    event.preventDefault();
    event.stopPropagation();
    this.tapOnce();
  }

  hide() {
    this.el.style.display = 'none';
  }

  show() {
    this.el.style.display = '';
  }
}
