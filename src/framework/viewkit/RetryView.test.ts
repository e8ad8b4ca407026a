import { expect, test, vi } from 'vitest';
import { type Context, context } from '../context';
import { Network } from '../Network';
import { RetryView } from './RetryView';

test.each([
  ['a tap', () => document.querySelector('button')!.click()],
  ['the connection that returns', () => window.dispatchEvent(new Event('online'))],
])('%s tries again, once', async (_case, act) => {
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
  await vi.waitFor(() => expect(document.querySelector('button')!.disabled).toBe(true));
});
