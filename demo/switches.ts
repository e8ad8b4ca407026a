import type { HttpBindings } from '@hono/node-server';
import { type Context, Hono, type MiddlewareHandler } from 'hono';
import type { ContentfulStatusCode } from 'hono/utils/http-status';
import { fail, refuseToken } from './errors.ts';

/**
 * A fault to try out. From a shell, with the address that Vite printed:
 *
 *     curl localhost:5173/demo/switches -d '{ "path": "/stores", "status": 500, "times": 3 }'
 *     curl localhost:5173/demo/switches -X DELETE
 */
interface Switch {
  /** How the paths end that it stands for; an empty text stands for all. */
  path: string;
  /** 401 refuses the token; 426 on "/oauth/token" asks for a newer app. */
  status?: ContentfulStatusCode;
  /** What is answered instead. Without it an error status has an error of its own. */
  body?: object;
  /** In milliseconds. */
  delay?: number;
  /** Never answers. */
  silent?: boolean;
  /** Breaks the connection. */
  cut?: boolean;
  /** Does first what was asked, so that only the answer is lost. */
  afterwards?: boolean;
  /** How many requests it meets: 1 unless told otherwise. */
  times: number;
}

let active: Switch[] = [];

/** Every call answers with the switches in force. */
export const switches = new Hono()
  .get('/', context => context.json(active))
  .post('/', async context => {
    const added: Switch = await context.req.json();
    active.push({ ...added, times: added.times ?? 1 });
    return context.json(active);
  })
  .delete('/', context => {
    active = [];
    return context.json(active);
  });

export const applySwitches: MiddlewareHandler = async (context, next) => {
  const found = active.find(({ path }) => context.req.path.endsWith(path));
  if (!found) return next();

  const { delay, silent, cut, afterwards } = found;
  found.times -= 1;
  if (found.times <= 0) active = active.filter(other => other !== found);
  if (delay) await new Promise(resolve => setTimeout(resolve, delay));
  const failure = createFailure(context, found);
  const isLost = silent || cut;
  if (afterwards || !(failure || isLost)) await next();
  if (cut) (context.env as HttpBindings).outgoing.destroy();
  if (isLost) return new Promise(() => {});
  if (failure) {
    context.res = undefined; // or it keeps the headers of the other
    context.res = failure;
  }
};

function createFailure(context: Context, { status, body }: Switch) {
  if (body) return context.json(body, status);
  if (status === 401) return refuseToken(context);
  return status && fail(context, status, 'UnknownError');
}
