import { context, device, type PageView, type PushOptions, type State } from '#framework';
import type { PageModalView, Place } from './views/modals/PageModalView';

interface OpenPageOptions extends PushOptions {
  /** Where it opens: on the tab at hand, unless given. */
  state?: State;
  /** The dialog in which a tablet shows the page. */
  tabletDialog?: typeof PageModalView;
}

/** Opens a page that must know its place when it is made: `place => new OrderPage({ ...place })`. */
export function openPage(
  createPage: (place: Place) => PageView,
  {
    state = context.tabs.getActiveState()!,
    tabletDialog: Dialog,
    ...pushOptions
  }: OpenPageOptions = {},
) {
  if (Dialog && device.isTablet()) {
    context.viewstack.pushView(new Dialog({ createPage }), { animated: true });
    return;
  }
  const page = createPage({ state });
  const push = () => void page.viewstack.pushView(page, { animated: true, ...pushOptions });
  // The code of a tab's first page may still be on its way: this page belongs above it.
  const isEarly = state.has('tabAction') && page.viewstack.size() === 0;
  if (isEarly) page.viewstack.once('pushed', push);
  else push();
}
