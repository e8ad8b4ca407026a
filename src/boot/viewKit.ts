import {
  type Context,
  device,
  type Next,
  PageView,
  restorePictures,
  State,
  ViewStack,
} from '#framework';
import { PullToRefreshView } from '#shell';

declare module '../framework/context' {
  interface Context {
    /** The root state: that of every dialog. */
    state: State;
  }
}

/** Gives the view kit the app's own defaults, and the root of all views its stack. */
export function installViewKit(context: Context, next: Next) {
  const isAndroid = device.isAndroid();
  const pageAnimation = isAndroid ? PageView.ANIMATION_ZOOM_IN : PageView.ANIMATION_PUSH_LEFT;
  context.uikit = {
    OsBarView: { pageAnimation },
    PageView: { pageAnimation, duration: isAndroid ? 200 : 300 },
    ListView: {
      pullToRefreshContent: new PullToRefreshView(),
      pullToRefreshSize: 50,
      pullToRefreshWithOverscroll: isAndroid,
    },
  };
  context.viewstack = new ViewStack({ el: '#application', context });
  context.state = new State({ viewstack: context.viewstack });
  restorePictures();
  next();
}
