import {
  type Context,
  context,
  type Next,
  type PageView,
  type PageViewOptions,
  type Step,
} from '#framework';
import { LoadingScreenView, loadCode, NotificationCenterView, type TabName, TabView } from '#shell';
import { openCart } from '../../features/cart/models/loadCart';
import { loadFeature } from '../loadFeature';

declare module '../../framework/context' {
  interface Context {
    loadingScreen: LoadingScreenView;
    notificationCenter: NotificationCenterView;
    tabs: TabView;
  }
}

type TabRoot = (context: Context, options?: object, done?: () => void) => void;

/** The builders of the root pages. The tab bar calls one when its tab is opened for the first time. */
export const tabRoots: Record<TabName, TabRoot> = {
  home: buildTabRoot('home', async () => (await loadFeature('home')).HomePage),
  store: buildTabRoot('store', async () => (await loadFeature('stores')).StoresPage),
  search: buildTabRoot('search', async () => (await loadFeature('catalogue')).loadSearchPage()),
  cart: buildTabRoot('cart', async () => {
    const [{ CartPage }] = await Promise.all([loadFeature('cart'), openCart()]);
    return CartPage;
  }),
  user: buildTabRoot('user', async () => (await loadFeature('profile')).UserMenuPage),
};

function buildTabRoot<Options extends PageViewOptions>(
  name: TabName,
  loadPage: () => Promise<new (options: Options) => PageView>,
): TabRoot {
  return async (context, options, done) => {
    const Page = await loadCode(loadPage);
    if (!Page) return;
    const state = context.states[name]!;
    const viewstack = state.get('viewstack')!;
    // The shopper may tap twice while the code of a page is on its way.
    if (!viewstack.exists(Page)) {
      const page = new Page({
        state,
        viewstack,
        navigation: state.get('navigation'),
        swipeBack: false,
        animated: false,
        ...options,
      } as Options);
      viewstack.pushView(page);
    }
    done?.();
  };
}

/** Shows a new shopper the slides of earlier versions. Agreed name: no route has this step. */
export async function introduction(_context: Context, next: Next) {
  const code = await loadCode(() => loadFeature('engagement'));
  if (code) code.IntroductionPage.start(next);
  else next();
}

/** The views that lie over every screen, once for the whole run. */
export function createStaticViews(context: Context, next: Next) {
  if (!context.loadingScreen) {
    context.loadingScreen = new LoadingScreenView();
    context.viewstack.pushView(context.loadingScreen);
  }
  if (!context.notificationCenter) {
    context.notificationCenter = new NotificationCenterView();
    context.viewstack.pushView(context.notificationCenter);
  }
  next();
}

export function tab(context: Context, next: Next) {
  if (!context.tabs) {
    context.tabs = new TabView({ tabRoots });
    context.viewstack.pushView(context.tabs);
    context.collections.comparedProducts.once('add', addCompareBar);
  }
  next();
}

/** Who compares nothing needs none. */
async function addCompareBar() {
  const code = await loadCode(async () => (await loadFeature('catalogue')).loadCompareBar());
  if (!code) return;
  context.compareBar = new code.AppCompareBarView();
  context.tabs.setFloatingBar(context.compareBar);
}

/** Soon after the start, invites a shopper whose password the app has made up to choose one. */
export function changeTempPassword({ cache }: Context, next: Next) {
  if (!cache.get('check-temp-password-controller')) {
    cache.set('check-temp-password-controller', true);
    setTimeout(openTempPasswordPrompt, 3500);
  }
  next();
}

async function openTempPasswordPrompt() {
  try {
    const { ChangeTempPasswordModalView } = await loadFeature('account');
    ChangeTempPasswordModalView.open({ showDone: true });
  } catch {
    // There is another start to ask.
  }
}

/** Takes a tab back to its root page. */
export function clearTab(name: TabName): Step {
  return (context, next) => {
    context.tabs?.clearChildViews(name);
    next();
  };
}

export function navigateTab(name: TabName, options?: { changeStatus?: boolean | string }): Step {
  return (context, next) => {
    context.tabs?.navigate(name, options);
    next();
  };
}
