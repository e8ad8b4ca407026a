/*
 * Builds a modal around a second ViewStack and, unless the class is null, a navigation bar. The
 * constructor makes one State that carries the inner stack, the dialog's own `viewstack` as
 * `dialogs`, and the bar, so pages given this state reach all three. The first render puts both
 * elements into the container, and destroying the dialog destroys the inner stack with its pages.
 */
import type { Model } from '../../backbone';
import { ViewStack } from '../../viewstack/ViewStack';
import { NavigationView, type NavigationViewOptions } from '../navigations/NavigationView';
import { State } from '../State';
import { ModalView, type ModalViewOptions } from './ModalView';
import './NavigationModalView.css';

export interface NavigationModalViewOptions<TModel extends Model = Model>
  extends ModalViewOptions<TModel> {
  /** The class of the bar area; null leaves it out. */
  navigationViewClass?: (new (options: NavigationViewOptions) => NavigationView) | null;
}

/**
 * A dialog with pages of its own: they share the dialog's state and are pushed on the sub-view
 * "viewstack". They leave with the dialog.
 */
export class NavigationModalView<TModel extends Model = Model> extends ModalView<TModel> {
  declare options: NavigationModalViewOptions<TModel>;
  declare state: State;

  constructor(options: NavigationModalViewOptions<TModel> = {}) {
    super({ ...options, buttons: options.buttons ?? {}, scroll: options.scroll ?? false });
    this.setDefaultOptions({ navigationViewClass: NavigationView });

    const viewstack = new ViewStack({ className: 'viewstack' });
    this.setState(new State({ modal: true, viewstack, dialogs: this.viewstack }));
    this.addSubView('viewstack', viewstack);

    const { navigationViewClass } = this.options;
    if (navigationViewClass) {
      const navigation = new navigationViewClass({ state: this.state, viewstack });
      this.addSubView('navigation', navigation);
      // The bar needs the state to be built, so the state learns of the bar only afterwards.
      this.state.set({ navigation });
      this.el.classList.add('has-navigation');
    }
  }

  protected kitClass() {
    return 'ui-modal ui-navigation-modal';
  }

  onRender(rendered: boolean) {
    super.onRender(rendered);
    // Later renders leave both elements where they are; running on would move them in the DOM
    // again.
    if (rendered) return;
    const navigation = this.getSubView<NavigationView>('navigation');
    if (navigation) this.container.prepend(navigation.render().el);
    this.container.append(this.getSubView('viewstack')!.el);
  }

  onDestroy() {
    super.onDestroy();
    this.getSubView<ViewStack>('viewstack')!.destroy();
  }
}
