/*
 * Mounts the staff tool and the list of canvas codes in a real document, with held requests in
 * place of a server, and works them by tapping their buttons.
 */
import { expect, test, vi } from 'vitest';
import { Cache, type Context, context, ViewStack } from '#framework';
import { holdRequests } from '../../../framework/requestsFixture';
import { FacetValues } from '../../catalogue/models/FacetValues';
import { CanvasCodeModalView } from './CanvasCodeModalView';
import { DevGridView } from './DevGridView';

const requests = holdRequests();

test('staff can see the grid, and ask for the newest list', async () => {
  Object.assign(context, { cache: new Cache(), collections: {} } as object as Context);
  // `reload` removes this entry before it asks for the list.
  context.cache.set('fetch:home', true);
  const tool = new DevGridView();
  document.body.replaceChildren(tool.render().el);
  const tap = (name: string) => tool.el.querySelector<HTMLElement>(`.${name}-button`)!.click();
  const grid = () => tool.el.querySelector<HTMLElement>('.grid')!;
  await vi.waitFor(() => expect(grid().hidden).toBe(true));
  // 49 rows of three columns make 147 cells, and the last is C49.
  expect([grid().children.length, grid().lastElementChild!.textContent!.trim()]).toEqual([
    147,
    'C49',
  ]);
  tap('toggle');
  await vi.waitFor(() => expect(grid().hidden).toBe(false));

  // Two quick taps must lead to one request, which the debounce of `reload` sees to.
  tap('refresh');
  tap('refresh');
  expect(requests.length).toBe(1);
});

test('the canvas codes are listed as people count', async () => {
  context.viewstack = new ViewStack();
  document.body.replaceChildren(context.viewstack.el);
  // Case is ignored and numbers count by value. A plain text sort would put "Volantino_2" first
  // for its capital, and a 10 before a 2.
  const codes = ['volantino_10', 'Volantino_2', 'promo_1'].map(value => ({ value, label: value }));
  const onClose = vi.fn();
  CanvasCodeModalView.showModal({ collection: new FacetValues(codes) }, onClose);
  await vi.waitFor(() => {
    const lines = [...document.querySelectorAll('.content p')].map(line => line.textContent);
    expect(lines).toEqual(['promo_1', 'Volantino_2', 'volantino_10']);
  });
  document.querySelector<HTMLElement>('.toolbar .close')!.click();
  expect(onClose).toHaveBeenCalledWith(false);
});
