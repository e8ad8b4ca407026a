/*
 * Draws the app's frame from one table of tabs and keeps it current by redrawing the whole
 * template. Cart, user and floating bar are held in fields; whatever changes one of them calls
 * `render`, and `onRender` gathers them into the template together with the tab states and active
 * route inherited from TabBarView. Cart and user are read from the context at construction and
 * then followed through `pubsub`. The user's picture loads asynchronously, so the icon stands in
 * until it arrives.
 */
import { html } from 'lit-html';
import {
  __,
  type BaseView,
  context,
  type NavigateOptions,
  PageView,
  pubsub,
  type State,
  type TabAction,
  TabBarView,
} from '#framework';
import type { User } from '../../features/account/models/User';
import type { Cart } from '../../features/cart/models/Cart';
import { screens } from '../screens';
import { AppNavigationView } from './AppNavigationView';
import './TabView.css';

/**
 * Adds the event to the framework's typed list, without which `pubsub.trigger` would not accept
 * its name.
 */
declare module '../../framework/pubsub' {
  interface AppEvents {
    /** Another tab comes up. */
    'screenshot-pause': [];
  }
}

/**
 * The order is that of the buttons. `as const` keeps each route a literal, from which `TabName` is
 * derived, so a new tab here also demands an entry in `tabRoots`.
 */
const tabs = [
  { route: 'home', label: 'Home', icon: 'icon-zelvaro' },
  { route: 'store', label: 'Negozi', icon: 'icon-store' },
  { route: 'search', label: 'Cerca', icon: 'icon-search' },
  { route: 'cart', label: 'Carrello', icon: 'icon-cart' },
  { route: 'user', label: 'Profilo', icon: 'icon-user' },
] as const;

export type TabName = (typeof tabs)[number]['route'];

/** The round picture of a user. */
export interface UserPicture extends BaseView {
  setModel(user?: User): void;
}

export interface UserPictureOptions {
  viewport: { width: number; height: number };
  /** Whether a tap opens the user's tab. */
  canAction: boolean;
}

interface TabBar {
  states: Record<string, State>;
  /**
   * A route from the table, or empty before the first tab was opened, in which case all containers
   * are hidden.
   */
  activeTab: string;
  /** Whether the page has the whole screen. */
  isHidden: boolean;
  cartCount: number;
  /** In place of the icon of the user's tab. */
  userPicture?: HTMLElement;
  /** Stands over the pages of all tabs. */
  floatingBar?: HTMLElement;
  onTap(tab: TabName): void;
}

/**
 * All five containers stay in the document and only `hidden` changes, so each tab keeps its pages.
 * The visible name and the badge are hidden from screen readers because `aria-label` already says
 * both: a count of 7 gives "Carrello 7", a count of 0 just "Carrello".
 */
const tabBar = ({
  states,
  activeTab,
  isHidden,
  cartCount,
  userPicture,
  floatingBar,
  onTap,
}: TabBar) => html`
  <main class="tab-bar-content">
    ${tabs.map(({ route }) => {
      const layout = route === 'user' ? 'master-details' : '';
      return html`
        <div
          class="tab-bar-content-page ${route}-page js-${route}-page ${layout}"
          ?hidden=${route !== activeTab}
        >
          ${route === 'home' ? html`<h1 class="visually-hidden">Home</h1>` : ''}
          ${states[route]!.get('navigation')!.el} ${states[route]!.get('viewstack')!.el}
        </div>`;
    })}
    ${floatingBar}
  </main>
  <nav class="tab-bar-toolbar js-only-to-hide-toolbar" ?hidden=${isHidden}>
    ${tabs.map(({ route, label, icon }) => {
      const isActive = route === activeTab;
      const hasPicture = route === 'user' && userPicture;
      const count = route === 'cart' && cartCount > 0 ? ` ${cartCount}` : '';
      return html`
        <button
          class="tab-bar-toolbar-button js-button js-${route}-button ${isActive ? 'active' : ''}"
          data-tab=${route}
          aria-label=${__(label) + count}
          aria-current=${isActive ? 'page' : 'false'}
          @click=${() => onTap(route)}
        >
          ${
            hasPicture
              ? html`<div class="js-avatar-wrapper">${userPicture}</div>`
              : html`<i class=${icon}></i>`
          }
          <span aria-hidden="true">${__(label)}</span>
          ${route === 'cart' ? cartBadge(cartCount) : ''}
        </button>`;
    })}
  </nav>`;

/**
 * The element is there at zero too, but without `show`. From 100 on a class for the type size is
 * added; the number itself is not shortened.
 */
const cartBadge = (count: number) => {
  const visibility = count > 0 ? 'show' : '';
  const size = count > 99 ? 'tab-bar-toolbar-cart-count-big-font' : '';
  return html`
    <b class="js-tab-bar-toolbar-cart-count ${visibility} ${size}" aria-hidden="true">${count}</b>`;
};

export interface TabViewOptions {
  /** What opens the first page of each tab. */
  tabRoots: Record<TabName, TabAction>;
}

/** The frame of the app: five tabs, the number of products in the cart, the picture of the user. */
export class TabView extends TabBarView {
  private cartCount = 0;
  private user?: User;
  /**
   * Created once and kept after a logout, to be given the next user; `onRender` leaves it out
   * while there is no user.
   */
  private userPicture?: UserPicture;
  private floatingBar?: BaseView;

  constructor({ tabRoots }: TabViewOptions) {
    super({
      tabs: tabs.map(tab => ({
        ...tab,
        action: tabRoots[tab.route],
        masterDetail: tab.route === 'user' || tab.route === 'store',
      })),
      navigationClass: AppNavigationView,
    });
    const { cart, user } = context;

    // Subscriptions follow `super()`, which has to create the states first; the private fields
    // have their initial values by then as well.
    this.on('navigate', this.onSwitch);
    for (const state of Object.values(this.states)) this.listenTo(state, 'activated', this.render);
    this.listenTo(pubsub, 'cart:open', this.followCart);
    if (cart) this.followCart(cart);
    this.listenTo(pubsub, 'login', () => this.changeStatus('logged_in'));
    this.listenTo(pubsub, 'logout', () => this.changeStatus('logged_out'));
    this.listenTo(pubsub, 'user:fetch', this.showUser);
    // Shows a user who is already in the context, without waiting for an event.
    this.showUser(user);
  }

  addClass() {
    return 'tab-bar';
  }

  /** Empty before the first tab was opened. */
  getActiveTabName() {
    return this.activeRoute;
  }

  /** Switches to a tab. The cart's tab always shows the cart itself, not what was opened from it. */
  navigate(tab: TabName, options: NavigateOptions = {}) {
    // `clear` stands after the spread, so it overrides what the caller passed: true for the cart,
    // false for any other tab.
    super.navigate(tab, { ...options, clear: tab === 'cart' });
  }

  /** Shows a bar over the pages, above the tabs. */
  setFloatingBar(bar: BaseView) {
    // Set before `render()`, since `onRender` takes the bar from this field.
    this.floatingBar = bar;
    this.addSubView('floatingBar', bar.render());
    this.render();
  }

  onRender() {
    const { states, activeRoute, cartCount, user, userPicture, floatingBar } = this;
    // The active page may be absent or no PageView; the `instanceof` below then keeps the toolbar
    // in sight.
    const page = this.getActivePage();
    const template = tabBar({
      states,
      activeTab: activeRoute,
      isHidden: page instanceof PageView && page.hidesTabs,
      cartCount,
      userPicture: user && userPicture?.el,
      floatingBar: floatingBar?.el,
      onTap: tab => this.navigate(tab),
    });
    this.renderTemplate(template);
  }

  onEnterStatus(_previous: unknown, status: unknown) {
    // Reads the context at the moment of the change, so the user must be there before the status
    // becomes "logged_in".
    this.showUser(status === 'logged_in' ? context.user : undefined);
  }

  private onSwitch(state: State, isEmpty: boolean) {
    // The cast holds because the constructor names AppNavigationView as the class of every tab's
    // navigation.
    if (!isEmpty) (state.get('navigation') as AppNavigationView).refreshStatusBar();
    pubsub.trigger('screenshot-pause');
  }

  private followCart(cart: Cart) {
    this.listenTo(cart, 'change:productEntryNumber', () => {
      this.cartCount = cart.get('productEntryNumber');
      this.render();
    });
  }

  /**
   * The first part runs at once, so the frame reflects the user before any picture exists. After
   * the wait it uses `this.user` rather than the argument: if a logout came while the picture was
   * loading, the picture gets undefined instead of the user who left.
   */
  private async showUser(user?: User) {
    this.user = user;
    this.el.classList.toggle('logged', user !== undefined);
    this.render();
    if (user && !this.userPicture) await this.createPicture();
    this.userPicture?.setModel(this.user); // who may have left meanwhile
    this.userPicture?.render();
  }

  private async createPicture() {
    const options = { viewport: { width: 24, height: 24 }, canAction: false };
    // Without a registered `createUserPicture` the whole chain yields undefined, just as a
    // rejected promise does through `catch`.
    const picture = await screens.createUserPicture?.(options).catch(() => {}); // the icon stays
    // Two calls of `showUser` may both wait here; the first picture to arrive is kept and the
    // later one dropped.
    if (!picture || this.userPicture) return;
    this.userPicture = picture;
    this.addSubView('userPicture', picture);
    this.render();
  }
}
