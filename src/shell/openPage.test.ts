/*
 * Checks where a page lands: on the tab's stack, above a first page that is still to come, or in a
 * dialog on the root stack. Each test starts with two empty stacks, both attached to the document.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { type Context, context, device, PageView, State, ViewStack } from '#framework';
import { openPage } from './openPage';
import { PageModalView } from './views/modals/PageModalView';

let tab: ViewStack;

beforeEach(() => {
  tab = new ViewStack();
  const state = new State({ viewstack: tab });
  const viewstack = new ViewStack();
  Object.assign(context, { viewstack, tabs: { getActiveState: () => state } } as object as Context);
  document.body.replaceChildren(tab.el, viewstack.el);
});

test('a page that is there before the first one of its tab comes to lie above it', () => {
  // With a tab action and an empty stack the page counts as early, so its push waits for the
  // stack's "pushed" event. Pushed at once, it would lie below "first".
  context.tabs.getActiveState()!.set({ tabAction() {} });
  openPage(place => new PageView({ ...place, id: 'second' }));
  tab.pushView(new PageView({ id: 'first' }));
  expect(Array.from(tab.el.children, ({ id }) => id)).toEqual(['first', 'second']);
});

test('a page opens on the tab, or on a tablet in its dialog', async () => {
  const pages: PageView[] = [];
  const open = () =>
    openPage(
      place => {
        const page = new PageView(place);
        pages.push(page);
        return page;
      },
      { tabletDialog: PageModalView },
    );
  open();
  expect(tab.getView()).toBe(pages[0]);

  vi.spyOn(device, 'isTablet').mockReturnValue(true);
  open();
  const dialog = context.viewstack.getView() as PageModalView;
  await vi.waitFor(() => expect(dialog.state.get('viewstack')!.getView()).toBe(pages[1]));
  // The one page is from the first call; the tablet's page went only into the dialog.
  expect(tab.size()).toBe(1);
});
