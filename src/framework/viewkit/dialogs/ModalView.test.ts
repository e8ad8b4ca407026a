/*
 * Tests the dialog on three levels: through the example page with and without reduced motion,
 * alone with a log of its events, and on real stacks where focus and inert matter. The dialogs
 * made by `open` are rendered but not pushed, so their taps can be checked without a stack's
 * animations or focus handling.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { cdp, page } from 'vitest/browser';
import { mount } from '../../../examples/Example';
import { modalViewExample } from '../../../examples/ModalViewExample';
import { context } from '../../context';
import { ViewStack } from '../../viewstack/ViewStack';
import { BaseView } from '../BaseView';
import { ModalView, type ModalViewOptions } from './ModalView';

// The last one stays, for the files that follow on the same page.
test.each(['no-preference', 'reduce'])(
  'opens, answers and closes (reduced motion: %s)',
  async value => {
    // The stack waits for CSS animations before it removes a dialog, so closing must also work
    // when the user wants less motion.
    const features = [{ name: 'prefers-reduced-motion', value }];
    await cdp().send('Emulation.setEmulatedMedia', { features });
    const onConfirm = vi.fn();
    mount(modalViewExample);
    await page.getByText('Domanda').click();
    context.viewstack.getView()!.on('confirm', onConfirm);
    await page.getByRole('button', { name: 'Elimina' }).click();
    await vi.waitFor(() => expect(document.querySelector('.ui-modal')).toBeNull());
    expect(onConfirm).toHaveBeenCalledOnce();
  },
);

let events: string[];

/** Shows a dialog that logs its events. */
async function open(options: ModalViewOptions, hooks: Partial<ModalView> = {}) {
  // A fresh stack serves unless the options name one. The hooks are assigned over the finished
  // instance and so hide the class's own methods.
  const modal = Object.assign(new ModalView({ viewstack: new ViewStack(), ...options }), hooks);
  modal.on('all', name => events.push(name));
  modal.render();
  await vi.waitFor(() => expect(modal.rendered).toBe(true));
  return modal;
}

beforeEach(() => {
  events = [];
});

// The confirm hook answers false, so no event follows. The second tap on cancel falls within the
// 300 ms in which a button's name is blocked. The overlay calls `cancel` directly, past that
// block, and so logs a second event.
test('a button answers once, unless its hook keeps the answer back', async () => {
  const modal = await open({}, { onConfirm: () => false });
  const tap = (selector: string) => modal.el.querySelector<HTMLElement>(selector)!.click();
  tap('.confirm');
  tap('.cancel');
  tap('.cancel');
  expect(events).toEqual(['cancel']);
  tap('.overlay');
  expect(events).toEqual(['cancel', 'cancel']);
});

test('draws the buttons that have a label, and switches them off', async () => {
  // An empty label leaves its button out. The name "reset" is missing from the default enables,
  // and a missing name counts as enabled.
  const modal = await open({ buttons: { reset: 'Reset filtri', hidden: '', confirm: 'Mostra' } });
  const getTexts = (selector: string) =>
    [...modal.el.querySelectorAll(selector)].map(button => button.textContent);
  expect(getTexts('.toolbar .button')).toEqual(['Reset filtri', 'Mostra']);

  modal.setButtonEnabled('confirm', false);
  await vi.waitFor(() => expect(getTexts(':disabled')).toEqual(['Mostra']));

  modal.setButtons({});
  await vi.waitFor(() => expect(modal.el.querySelector('.toolbar')).toBeNull());
});

test('a dialog on a stack of its own gives the focus back, too', () => {
  const layer = new ViewStack();
  const opener = document.createElement('button');
  document.body.replaceChildren(opener, layer.el);
  opener.focus();
  const dialog = new ModalView({ viewstack: layer });
  layer.pushView(dialog);
  // Nothing inside the dialog had the focus, so the push gives it to the dialog's own element.
  expect(document.activeElement).toBe(dialog.el);
  layer.popView();
  expect(document.activeElement).toBe(opener);
});

test('keys reach a notice over two dialogs, but the page only when both have gone', () => {
  const viewstack = new ViewStack();
  document.body.replaceChildren(viewstack.el);
  // The high z-index puts the notice above the dialogs although it is pushed first, so it must not
  // become inert with the page.
  const notice = Object.assign(new BaseView(), { getZindex: () => 20000 });
  const page = new BaseView();
  const opener = page.el.appendChild(document.createElement('button'));
  const [lower, upper] = [new ModalView({ viewstack }), new ModalView({ viewstack })];
  viewstack.pushView(notice).pushView(page);
  opener.focus();
  viewstack.pushView(lower).pushView(upper);

  // The lower dialog goes first, out of order: the upper one still covers the page, which must
  // stay inert.
  viewstack.popView(lower);
  expect([notice.el.inert, page.el.inert]).toEqual([false, true]);
  viewstack.popView(upper);
  expect(page.el.inert).toBe(false);
  // The upper dialog opened when the focus was in the lower one, which is gone by now, so the
  // focus has to find the page's button instead.
  expect(document.activeElement).toBe(opener);
});
