import { html, nothing } from 'lit-html';
import { __, context, guardTaps, PageView, type PageViewOptions, pubsub } from '#framework';
import {
  AppSearchBarView,
  type MenuRow,
  menuRow,
  openSignIn,
  report,
  requestFingerPrint,
  whileBusy,
} from '#shell';
import { BirthDateCheckModalPage } from '../../account';
import { getUser } from '../../account/models/getUser';
import { isSignedIn } from '../../account/models/isSignedIn';
import type { User } from '../../account/models/User';
import {
  areas,
  linkedAreas,
  openBesideMenu,
  otherAreas,
  type Service,
  services,
  settings,
} from '../controllers/areas';
import { MenuWelcomeView } from './MenuWelcomeView';
import './addressIcons.css';
import './UserMenuPage.css';

interface UserMenu {
  welcome: HTMLElement;
  isSignedIn: boolean;
  areas: MenuRow[];
  services: MenuRow[];
  onOpen(action: string): void;
}

const userMenu = ({ welcome, isSignedIn, areas, services, onOpen }: UserMenu) => html`
  ${welcome}
  ${
    isSignedIn
      ? html`
          <button class="edit-profile" @click=${() => onOpen('edit-profile')}>
            ${__('MODIFICA PROFILO')}
          </button>`
      : nothing
  }
  <ul class="menu-rows">${areas.map(menuRow)}</ul>
  <ul class="services">
    ${services.map(({ name, onTap }) => html`<li><button @click=${onTap}>${__(name)}</button></li>`)}
  </ul>
  ${
    isSignedIn
      ? html`<button class="logout" @click=${() => onOpen('logout')}>${__('Esci')}</button>`
      : nothing
  }`;

/** The first page of the profile tab. It leads to all that belongs to the shopper. */
export class UserMenuPage extends PageView<User> {
  protected barColor = '#f9f9f9';
  status = 'myprofile';
  /** What was opened last from here, while it is open. */
  activeView?: string;

  /** What opens the rows: the second of two quick taps on the same one does nothing. */
  private openers = new Map<string, () => void>();
  private title = document.createElement('span');
  private welcome = new MenuWelcomeView();

  constructor(options: PageViewOptions<User>) {
    super(options);
    const { state, viewstack } = this;
    state!.set({ masterDetails: this.isTablet });
    const bar = new AppSearchBarView({
      state,
      left: '',
      center: this.title,
      categoryColor: 'C0',
      popViewOnBackButton: false,
      hideSearch: this.isTablet,
    });
    this.addSubView('navigationBar', bar);
    this.addSubView('menuWelcome', this.welcome);
    this.listenTo(this.welcome, 'signIn', () => this.onClickRowMenu('login'));
    this.listenTo(pubsub, 'login', this.onLogin);
    this.listenTo(pubsub, 'user:fetch logout', this.render);
    this.listenTo(viewstack, 'popped', this.onPoppedView);
    this.listenTo(state!, 'clearStack', this.onPoppedView);
  }

  addClass() {
    return 'user-menu overflow-scroll';
  }

  onRender() {
    const isKnown = isSignedIn();
    this.model = context.user!;
    this.title.textContent = __(isKnown ? 'My Zelvaro' : 'Ti diamo il benvenuto');
    const menu = userMenu({
      welcome: this.welcome.el,
      isSignedIn: isKnown,
      areas: areas.map(area => ({ ...area, onTap: () => this.onClickRowMenu(area.action) })),
      services: services.map(service => ({ ...service, onTap: () => this.openService(service) })),
      onOpen: action => this.onClickRowMenu(action),
    });
    this.renderTemplate(menu);
  }

  /** The shopper has come to this tab. */
  onNavigate() {
    this.renewSession();
    this.reportProfile();
    report('select_content', { content_type: 'footer', item_id: 'my_zelvaro' });
  }

  onClickRowMenu(action: string) {
    const open = this.openers.get(action) ?? guardTaps(() => this.openPageFromAction(action));
    this.openers.set(action, open);
    open();
  }

  /** Opens an area of the shopper, who may have to sign in first. */
  openPageFromAction(action: string) {
    this.clearStack();
    this.activeView = action;
    openSignIn(isSignedIn => {
      if (!isSignedIn) this.activeView = undefined;
      else requestFingerPrint(isAllowed => isAllowed && this.open(action));
    });
  }

  /** Opens what needs no sign-in. */
  openService({ name, isDialog, open }: Service) {
    if (!isDialog) {
      if (this.activeView === name) return;
      this.clearStack();
      this.activeView = name;
    }
    open(this.state!);
  }

  /** Follows the address "user/" with this end: it opens something, or only shows the menu. */
  changeStatus(status: string) {
    this.status = status;
    context.page.navigate(`user/${status}`);
    if (status === 'myprofile') this.reportProfile();
    if (status === 'card') {
      report('screenView', { screenType: 'zelvaroCardPage', screenName: 'zelvaro card' });
    }
    const action = linkedAreas.get(status);
    const service = [...services, settings].find(({ link }) => link === status);
    if (action) this.openPageFromAction(action);
    else if (service) this.openService(service);
  }

  /** Goes back to this page, whatever was opened from it. */
  clearStack() {
    this.viewstack.clearStack(1);
  }

  onPoppedView() {
    if (this.viewstack.getView() === this) this.activeView = undefined;
  }

  private renewSession() {
    const { auth } = context;
    if (auth.shouldRefreshToken()) auth.getToken(() => {}); // who is signed out by that hears of it
  }

  private async open(action: string) {
    this.renewSession();
    context.page.navigate(`user/${action}`);
    const user = context.user ?? (await whileBusy(getUser()));
    if (!user) return;
    const load = otherAreas[action] ?? areas.find(area => area.action === action)?.load;
    const openArea = await load?.();
    // Meanwhile the shopper may have gone elsewhere, or have been signed out.
    if (this.activeView === action && isSignedIn()) openArea?.(this.state!, user);
  }

  private onLogin() {
    this.render();
    if (context.user && !context.user.get('birthDate')) this.openBirthDateCheckModalPage();
  }

  /** Asks for the date of birth, which the server wants of everybody. */
  private openBirthDateCheckModalPage() {
    const user = context.user!;
    const resp = {
      successfulLogin: false,
      email: user.get('uid'),
      name: user.get('firstName') ?? '',
      newUser: false,
    } as const;
    openBesideMenu(place => {
      const page = new BirthDateCheckModalPage({ ...place, resp, type: 'standard' });
      this.listenTo(page, 'BirthDateCheckModalPage:execute-login', () => user.fetch());
      return page;
    }, this.state!);
  }

  private reportProfile() {
    report('screenView', { screenType: 'profile', screenName: 'profile' });
  }
}
