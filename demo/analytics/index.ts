import { Hono } from 'hono';
import { streamSSE } from 'hono/streaming';
import { commerce } from '../addresses.ts';

type Listener = (message: string) => void;

/** The apps that are open. */
const listeners = new Set<Listener>();

/**
 * Takes what the app measures. Sends push messages to all open apps; a tap on one opens its link:
 *
 *     curl localhost:5173/demo/push -d '{ "text": "Offerte!", "link": "zelvaro://promotions" }'
 */
export const analytics = new Hono()
  .post('/services/analytics/collect', context => context.body(null, 204))
  .get('/demo/push', context =>
    streamSSE(context, async stream => {
      const send: Listener = data => void stream.writeSSE({ data });
      listeners.add(send);
      await new Promise<void>(resolve => stream.onAbort(resolve));
      listeners.delete(send);
    }),
  )
  .post('/demo/push', async context => {
    const message = JSON.stringify(await context.req.json());
    for (const send of listeners) send(message);
    return context.json({ apps: listeners.size });
  })
  .get(`${commerce}/prudsys`, context => context.json({ value: crypto.randomUUID() }))
  .get(`${commerce}/prudsys/:action{track.+}`, context => context.json({}))
  .get(`${commerce}/users/:user/trackusertosession`, context => context.json({}))
  .get(`${commerce}/users/:user/carts/:cart/trackaddtocart`, context => context.json({}));
