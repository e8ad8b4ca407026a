/*
 * Draws the home page's bar and keeps it in step with the shopper. Login and logout change the
 * view's status, and the status decides whether the user in the context is shown. The search and
 * the picture come from `screens` and may be absent, and the picture is added once its promise
 * resolves. The page moves the bar with `update` and hears of the search through an event that the
 * bar passes on.
 */
import { html } from 'lit-html';
import { type BarViewOptions, context, device, pubsub, style, TitleBarView } from '#framework';
import { screens } from '#shell';
import type { QuickSearch } from '../../../shell/views/AppSearchBarView';
import type { UserPicture } from '../../../shell/views/TabView';
import type { User } from '../../account/models/User';
import { WelcomeView } from './WelcomeView';
import './HomeBarView.css';

interface HomeBar {
  welcome: HTMLElement;
  user?: User;
  picture?: HTMLElement;
  search?: HTMLElement;
}

const homeBar = ({ welcome, user, picture, search }: HomeBar) => html`
  ${welcome}
  <div class="avatar-wrapper" ?hidden=${!user}>
    ${picture}<span class="firstName">${user?.get('firstName')}</span>
  </div>
  <div class="quick-search-wrapper">${search}</div>`;

/** How far the bar can give way to the banners, in pixels. */
const LIFT = 44;

/**
 * The bar of the home page: the shopper, the search, and the choice between the page's panels.
 * Agreed names.
 */
export class HomeBarView extends TitleBarView {
  static readonly STATUS_LOGGED_IN = 'logged_in';
  static readonly STATUS_LOGGED_OUT = 'logged_out';

  private welcome: WelcomeView;
  private quickSearch?: QuickSearch;
  private userPicture?: UserPicture;

  constructor(options: BarViewOptions) {
    super(options);
    this.el.style.opacity = '1';
    const { STATUS_LOGGED_IN, STATUS_LOGGED_OUT } = HomeBarView;
    // A shopper may be signed in before the bar exists, so the first status cannot wait for a
    // login event.
    this.status = context.auth.isLoggedIn() ? STATUS_LOGGED_IN : STATUS_LOGGED_OUT;
    this.welcome = new WelcomeView({ state: this.state });
    this.addSubView('welcome', this.welcome);
    this.addSearch();

    this.listenTo(pubsub, 'login', () => this.changeStatus(STATUS_LOGGED_IN));
    this.listenTo(pubsub, 'logout', () => this.changeStatus(STATUS_LOGGED_OUT));
    // User data can arrive after the login. `renderLoggedUser` returns early when there is no
    // user, so this event may come at any time.
    this.listenTo(pubsub, 'user:fetch', this.renderLoggedUser);
  }

  protected kitClass() {
    return 'ui-navigation-bar ui-home-navigation-bar';
  }

  onRender(rendered: boolean) {
    const { welcome, quickSearch, userPicture, status } = this;
    // Both must hold: the status, and a user in the context. Until the user is there the bar looks
    // as it does for a guest.
    const user = status === HomeBarView.STATUS_LOGGED_IN ? context.user : undefined;
    this.el.classList.toggle('logged', Boolean(user));
    const bar = homeBar({
      welcome: welcome.el,
      user,
      picture: userPicture?.el,
      search: quickSearch?.el,
    });
    this.renderTemplate(bar);
    // Runs on each render, also with undefined after a logout, so the picture that is kept does
    // not go on holding the last shopper.
    userPicture?.setModel(user);
    userPicture?.render();
    // The parts draw themselves once. Later renders put the same elements back in place.
    if (rendered) return;
    welcome.render();
    quickSearch?.render();
    this.renderLoggedUser();
  }

  onEnterStatus(_previous: unknown, status: unknown) {
    if (status === HomeBarView.STATUS_LOGGED_IN) this.renderLoggedUser();
    else this.emptyLoggedUser();
  }

  /** The name is there at once, the picture as soon as its code has come. */
  async renderLoggedUser() {
    const { user } = context;
    if (!user) return;
    // Without this, repeated calls would pile up listeners, and a change to an earlier user would
    // still render the bar.
    this.stopListening(undefined, 'change:firstName'); // of the last shopper
    this.listenTo(user, 'change:firstName', this.render);
    this.render();
    if (this.userPicture) return;
    const options = { viewport: { width: 40, height: 40 }, canAction: true };
    const picture = await screens.createUserPicture?.(options).catch(() => {});
    // A login and a `user:fetch` can both be waiting for a picture. The first to arrive is kept
    // and the other is dropped. After a logout in the meantime the render below still hides it, as
    // it reads the status again.
    if (!picture || this.userPicture) return;
    this.userPicture = picture;
    this.addSubView('userPicture', picture);
    this.render();
  }

  emptyLoggedUser() {
    this.render();
  }

  /** Moves the bar up on phones, as far as the page was scrolled: `y` counts down from 0. */
  update(y: number) {
    if (this.isTablet) return;
    // At `y` = -22 progress is 0.5: the bar moves up 22 pixels and the avatar is half transparent.
    // From -44 on it stays at 1, and a positive `y`, as when a page is pulled down, counts as 0.
    const progress = Math.min(Math.max(-y, 0) / LIFT, 1);
    style.translate3d(this.el, 0, -LIFT * progress, 0);
    this.el.querySelector<HTMLElement>('.avatar-wrapper')!.style.opacity = String(1 - progress);
  }

  activate() {
    requestAnimationFrame(() => this.setInert(false));
  }

  deactivate() {
    requestAnimationFrame(() => this.setInert(true));
  }

  private addSearch() {
    const viewport = this.isTablet ? { width: 300, height: 44 } : device.getViewport();
    // Where no search is registered the bar goes without one, and `quickSearch` stays undefined
    // for `onRender`.
    this.quickSearch = screens.createQuickSearch?.({ viewport, expanded: true });
    if (!this.quickSearch) return;
    this.addSubView('quickSearch', this.quickSearch);
    // Passed on under a name of its own, so that the page can listen to the bar without knowing
    // the search.
    this.listenTo(this.quickSearch, 'change:status', status => {
      this.trigger('quick-search:change:status', status);
    });
  }
}
