import { html } from 'lit-html';
import { type Context, context } from '../../context';
import { type StackedView, ViewStack } from '../../viewstack/ViewStack';
import { BaseView, type BaseViewOptions } from '../BaseView';
import { State } from '../State';
import { NavigationView, type NavigationViewOptions } from './NavigationView';
import './TabBarView.css';

/** Opens the first page of a tab on its stack. */
export type TabAction = (context: Context, options: NavigateOptions, done?: () => void) => void;

export interface Tab {
  route: string;
  icon?: string;
  label?: string;
  action?: TabAction;
  masterDetail?: boolean;
}

export interface TabBarViewOptions extends BaseViewOptions {
  tabs?: Tab[];
  navigationClass?: new (options: NavigationViewOptions) => NavigationView;
}

export interface NavigateOptions {
  /** Goes back to the first page of the tab. */
  clear?: boolean;
  /** The status that the tab's page takes; true stands for the first parameter of the route. */
  changeStatus?: boolean | string;
}

declare module '../../context' {
  interface Context {
    /** Of the tabs, by route. */
    states: Record<string, State>;
  }
}

declare module '../State' {
  interface StateAttributes {
    tabAction?: TabAction;
  }
}

/** A page may want to know that its tab was switched to. */
type Page = StackedView & { onNavigate?(): void };

interface TabBar {
  tabs: Tab[];
  /** By route. */
  states: Record<string, State>;
  activeRoute: string;
  onTap(route: string): void;
}

const tabBar = ({ tabs, states, activeRoute, onTap }: TabBar) => html`
  <main class="ui-tab-bar-content">
    ${tabs.map(({ route }) => {
      const name = dasherize(route);
      return html`
        <div class="ui-tab-bar-content-page ${name} js-${name}" ?hidden=${route !== activeRoute}>
          ${states[route]!.get('navigation')!.el} ${states[route]!.get('viewstack')!.el}
        </div>`;
    })}
  </main>
  <nav class="ui-tab-bar-toolbar">
    ${tabs.map(
      ({ route, icon, label }) => html`
        <button
          class="ui-tab-bar-toolbar-button js-button ${route === activeRoute ? 'active' : ''}"
          id=${route}
          @click=${() => onTap(route)}
        >
          ${icon && html`<i class="icon ${icon}"></i>`}
          ${label && html`<span class="ui-tab-bar-toolbar-button-label">${label}</span>`}
        </button>`,
    )}
  </nav>`;

/**
 * Tabs with a stack and a bar area each. One is shown, the others keep their pages.
 * Triggers "navigate" with the state of a tab that is switched to, and whether it is still empty.
 */
export class TabBarView extends BaseView {
  declare options: TabBarViewOptions;

  /** By route. */
  states: Record<string, State> = {};
  protected activeRoute = '';
  private navigateFrame = 0;

  constructor(options: TabBarViewOptions = {}) {
    super(options);
    this.setDefaultOptions({ tabs: [], navigationClass: NavigationView });
    const Navigation = this.options.navigationClass!;

    for (const { route, action, masterDetail } of this.options.tabs!) {
      const state = new State();
      const viewstack = new ViewStack({ className: 'viewstack' });
      const navigation = new Navigation({ state, viewstack, masterDetail });
      this.states[route] = state.set({ viewstack, navigation, tabAction: action });
    }
    context.states = this.states;
  }

  protected kitClass() {
    return 'ui-tab-bar';
  }

  /** None before the first tab was opened. */
  getActiveState(): State | undefined {
    return this.states[this.activeRoute];
  }

  /** The bar is there at once. */
  getAnimationPushDuration() {
    return 0;
  }

  onRender() {
    const { states, activeRoute } = this;
    const bar = tabBar({
      tabs: this.options.tabs!,
      states,
      activeRoute,
      onTap: route => this.navigate(route),
    });
    this.renderTemplate(bar);
  }

  /** A dialog that goes uncovers the page where it stands: nothing moves. */
  onBeforeActivate(isPush: boolean) {
    this.getActivePage()?.onBeforeActivate?.(isPush, false);
  }

  onActivate(isPush: boolean) {
    this.el.classList.remove('deactivate');
    this.getActivePage()?.onActivate?.(isPush);
  }

  /** Switches to a tab, or takes the active one back to its first page. */
  navigate(route: string, options: NavigateOptions = {}, done?: () => void) {
    const state = this.states[route]!;
    const viewstack = state.get('viewstack')!;
    const isEmpty = viewstack.size() === 0;
    const { clear, changeStatus } = options;
    const status = changeStatus === true ? context.params[0] : changeStatus;

    if (route === this.activeRoute && !isEmpty) {
      this.clearChildViews(route);
      changePageStatus(viewstack.getView(), status);
      return;
    }
    this.activeRoute = route;
    this.trigger('navigate', state, isEmpty);
    context.page?.navigate(route);
    if (clear) this.clearChildViews(route);
    state.trigger('reopened');
    this.render();

    const greetPage = () => {
      if (route !== this.activeRoute) return; // the shopper didn't wait for the first page
      cancelAnimationFrame(this.navigateFrame);
      this.navigateFrame = requestAnimationFrame(() => {
        const page: Page | undefined = viewstack.getView();
        page?.onNavigate?.();
        changePageStatus(page, status);
      });
    };
    if (!isEmpty) return greetPage();
    state.get('tabAction')?.(context, options, () => {
      greetPage();
      done?.();
    });
  }

  /** Takes a tab back to its first page. */
  clearChildViews(route: string) {
    const viewstack = this.states[route]!.get('viewstack')!;
    viewstack.clearStack(1);
    viewstack.getView()?.state?.trigger('clearStack');
  }

  /** Takes all pages off a tab. Agreed name. */
  clear(route: string) {
    const state = this.states[route];
    if (!state) throw new Error(`Cannot find state named "${route}"`);
    state.get('viewstack')!.clearStack();
  }

  /** Takes the pages off all tabs. The open tab begins anew at once, the others when they are opened. */
  restart() {
    for (const route of Object.keys(this.states)) this.clear(route);
    if (this.activeRoute) this.navigate(this.activeRoute);
  }

  protected getActivePage() {
    return this.getActiveState()?.get('viewstack')?.getView();
  }
}

function changePageStatus(page?: StackedView, status?: string | boolean | null) {
  if (page && status) setTimeout(() => page.changeStatus(status), 500);
}

/** "myOrders" becomes "my-orders". */
function dasherize(name: string) {
  return name
    .trim()
    .replace(/[A-Z]/g, '-$&')
    .replace(/[\s_-]+/g, '-')
    .toLowerCase();
}
