import {
  type BaseView,
  context,
  env,
  NavigationModalView,
  type PageView,
  pubsub,
  type Step,
  type ViewStack,
} from '#framework';
import { platform } from '#platform';

declare module '../../framework/context' {
  interface Context {
    backbutton: BackButton;
  }
}

declare module '../../framework/pubsub' {
  interface AppEvents {
    /** Presses the back key from the developer console. */
    backbutton: [];
  }
}

interface OpenView extends BaseView, Pick<PageView, 'closeTop'> {
  /** True for a dialog that only the end of the app may close, such as a forced upgrade. */
  leavesAppOnBack?: boolean;
}

/** How long the notice shows and a second press leaves the app, in ms. */
const EXIT_TIME = 3500;

/**
 * Android's back key. A press takes away what lies on top: a dialog, or else the page of the tab.
 * At the end of a tab it leads to the home tab, and from there out of the app.
 */
export class BackButton {
  firstTimePressed = false;
  /** What lies over the whole app, such as the question about cookies: the key is for it alone. */
  layer?: ViewStack;

  static middleware(): Step {
    return (context, next) => {
      context.backbutton = new BackButton();
      next();
    };
  }

  constructor() {
    this.on();
  }

  on() {
    document.addEventListener('backbutton', this.onBackButton);
    if (env.APP_ENV === 'development') pubsub.on('backbutton', this.onBackButton);
  }

  /** Agreed name. */
  off() {
    document.removeEventListener('backbutton', this.onBackButton);
  }

  exit() {
    platform.runtime?.exit();
  }

  onBackButton = (event?: Event) => {
    event?.preventDefault();
    this.goBack();
    return false;
  };

  private goBack() {
    if (this.layer) return void goBackIn(this.layer, 0);
    const { loadingScreen, viewstack } = context;
    const topView: OpenView | undefined = viewstack?.getView();
    if (!topView || loadingScreen?.isVisible()) return;
    if (topView.el.classList.contains('background-barcode-scanner-modal')) return;
    if (topView.leavesAppOnBack) return this.exit();
    // While the app starts, the root stack holds only what must stay.
    if (viewstack.baseSize === undefined) return;
    if (!goBackIn(viewstack, viewstack.baseSize)) this.leavePage();
  }

  private leavePage() {
    const { page, tabs } = context;
    const stack = tabs?.getActiveState()?.get('viewstack');
    if (stack && goBackIn(stack, 1)) return;
    if (tabs && tabs.getActiveTabName() !== 'home') page.navigate('home', { trigger: true });
    else if (this.firstTimePressed) this.exit();
    else this.announceExit();
  }

  private announceExit() {
    const options = { autohide: true, timeout: EXIT_TIME, showIcon: false };
    pubsub.trigger('notify', 'Premi di nuovo per uscire', options);
    this.firstTimePressed = true;
    setTimeout(() => {
      this.firstTimePressed = false;
    }, EXIT_TIME);
  }
}

/**
 * Closes what lies on the top view, or else pops that view, a dialog page by page. False when there
 * was only what must stay: the lowest `baseSize` views.
 */
function goBackIn(stack: ViewStack, baseSize: number): boolean {
  const top = stack.getActiveViewWithOptions();
  if (!top) return false;
  const { view, options } = top;
  if ((view as OpenView).closeTop?.()) return true;
  if (stack.size() <= baseSize) return false;
  const innerStack = view instanceof NavigationModalView ? view.state?.get('viewstack') : undefined;
  if (!(innerStack && goBackIn(innerStack, 1))) {
    stack.popView(view, { animated: options.animated });
  }
  return true;
}
