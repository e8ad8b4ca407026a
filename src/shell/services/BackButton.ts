import {
  type BaseView,
  context,
  env,
  NavigationModalView,
  pubsub,
  type Step,
  type ViewStack,
} from '../../framework';
import { platform } from '../../platform';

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

interface OpenView extends BaseView {
  /** True for a dialog that only the end of the app may close, such as a forced upgrade. */
  leavesAppOnBack?: boolean;
  /** Closes what the view has opened over itself. False when there was nothing, so that it goes. */
  closeSheet?(): boolean;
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
    if (this.layer) return popTopView(this.layer);
    const { loadingScreen, viewstack } = context;
    const topView: OpenView | undefined = viewstack?.getView();
    if (!topView || loadingScreen?.isVisible()) return;
    if (topView.el.classList.contains('background-barcode-scanner-modal')) return;
    if (topView.leavesAppOnBack) return this.exit();
    // While the app starts, the root stack holds only what must stay.
    if (viewstack.baseSize === undefined) return;
    if (viewstack.size() > viewstack.baseSize) popTopView(viewstack);
    else this.leavePage();
  }

  private leavePage() {
    const { page, tabs } = context;
    const stack = tabs?.getActiveState()?.get('viewstack');
    if (stack && stack.size() > 1) popTopView(stack);
    else if (this.firstTimePressed) this.exit();
    else if (tabs && tabs.getActiveTabName() !== 'home') page.navigate('home', { trigger: true });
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

/** Pops the top view, or the top page of a dialog that holds several. */
function popTopView(stack: ViewStack) {
  const { view, options } = stack.getActiveViewWithOptions()!;
  if ((view as OpenView).closeSheet?.()) return;
  const innerStack = view instanceof NavigationModalView ? view.state?.get('viewstack') : undefined;
  if (innerStack && innerStack.size() > 1) popTopView(innerStack);
  else stack.popView(view, { animated: options.animated });
}
