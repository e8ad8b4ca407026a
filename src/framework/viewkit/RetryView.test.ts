/*
 * Checks that a retry view calls its callback a single time, whether a tap or the window's
 * "online" event sets it off, and that just the tap triggers "notify:over".
 */
import { expect, test, vi } from 'vitest';
import { type Context, context } from '../context';
import { Network } from '../Network';
import { pubsub } from '../pubsub';
import { RetryView } from './RetryView';

test.each([
  ['a tap', () => document.querySelector('button')!.click(), 1],
  ['the connection that returns', () => window.dispatchEvent(new Event('online')), 0],
])('%s tries again, once', async (_case, act, noticesOver) => {
  const onOver = vi.fn();
  pubsub.once('notify:over', onOver);
  // The view subscribes to this network in its constructor, so it must be in place before.
  context.network = new Network({} as Context);
  const retry = vi.fn();
  const view = new RetryView({ text: 'Non siamo riusciti a caricare la pagina.', retry });
  document.body.replaceChildren(view.render().el);
  await vi.waitFor(() =>
    expect(document.body.textContent).toMatch(/caricare la pagina. .+ riprova.\s+Riprova/),
  );
  act();
  act();
  expect(retry).toHaveBeenCalledOnce();
  expect(onOver).toHaveBeenCalledTimes(noticesOver);
  // After the "online" case the listener has not fired and would hear the next test.
  pubsub.off('notify:over', onOver);
  await vi.waitFor(() => expect(document.querySelector('button')!.disabled).toBe(true));
});
