import { BaseView, NavigationView, type PageView, State, ViewStack } from '#framework';

/** A stack of pages with its bar area, as each tab has one. */
export class StackView extends BaseView {
  viewstack = new ViewStack({ className: 'viewstack' });

  constructor(private createPage: (state: State) => PageView) {
    super();
  }

  onRender() {
    const { viewstack } = this;
    const state = new State({ viewstack });
    const navigation = new NavigationView({ state });
    state.set({ navigation });
    this.addSubView('navigation', navigation.render());
    this.el.append(navigation.el, viewstack.el);
    viewstack.pushView(this.createPage(state));
  }
}
