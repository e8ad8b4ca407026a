import type Backbone from 'backbone';

type Handlers = Required<Pick<Backbone.PersistenceOptions, 'success' | 'error'>>;

/**
 * Makes a promise of Backbone's two handlers, as `fetch` and `save` give none while a token is
 * awaited: `await ask(options => address.save(fields, options))`. A failure is thrown as `error`
 * gets it.
 */
export async function ask(send: (handlers: Handlers) => unknown) {
  await askForAnswer(send);
  return true;
}

/** Waits for what the server answers, which may be nothing. */
export function askForAnswer<Answer>(send: (handlers: Handlers) => unknown) {
  return new Promise<Answer>((resolve, reject) => {
    const request = send({
      success: (_subject, answer) => resolve(answer),
      error: (_subject, failure) => reject(failure),
    });
    // A record that isn't valid is not sent, and nobody calls back. One that the server doesn't know
    // is destroyed without a request as well, but that answers in a moment.
    if (request === false) setTimeout(reject, 20);
  });
}

/** Gets the error first: most often the request that failed. */
export type Callback<Answer = unknown> = (error?: unknown, answer?: Answer) => void;

/** Makes a promise of an operation that calls back: `await call(done => auth.getToken(done))`. */
export function call<Answer>(operate: (done: Callback<Answer>) => unknown) {
  return new Promise<Answer | undefined>((resolve, reject) => {
    operate((error, answer) => (error ? reject(error) : resolve(answer)));
  });
}

/** The other way round, for operations whose agreed names call back. */
export function tell<Answer>(operation: Promise<Answer>, callback: Callback<Answer> = () => {}) {
  operation.then(answer => callback(null, answer), callback);
}

/** How a request ends that a newer one has replaced, or whose shopper has left. */
export const calledOff = { status: 0, statusText: 'abort' };

/** Whether a request ended so: that is no failure, and nobody is told of it. */
export function isCalledOff(failure: unknown) {
  return (failure as Partial<JQuery.jqXHR> | null | undefined)?.statusText === 'abort';
}

/**
 * Whether the server has refused what it was asked. After any other failed request it may have done
 * its work.
 */
export function isAnswered(failure: unknown) {
  const { status } = (failure ?? {}) as Partial<JQuery.jqXHR>;
  return status !== undefined && status >= 400 && status < 500;
}

/** How `sync` tells the record of an answer. */
export interface SyncHandlers {
  success(answer: unknown): void;
  error(failure: unknown): void;
}

/**
 * For a request that may have done its work though it has failed: its answer was lost, or the
 * browser has repeated it, and only the second one was refused. `findOut` tells whether it has, or
 * gives what the server would have answered.
 */
export function unlessDone<Options extends SyncHandlers>(
  options: Options,
  findOut: () => Promise<object | boolean | undefined>,
): Options {
  return {
    ...options,
    async error(failure: unknown) {
      if (isCalledOff(failure)) return options.error(failure);
      const answer = await findOut().catch(() => false);
      if (answer) options.success(answer === true ? null : answer);
      else options.error(failure);
    },
  };
}
