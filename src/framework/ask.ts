import type Backbone from 'backbone';

type Handlers = Required<Pick<Backbone.PersistenceOptions, 'success' | 'error'>>;

/**
 * Makes a promise of Backbone's two handlers, as `fetch` and `save` give none while a token is
 * awaited: `await ask(options => address.save(fields, options))`. A failure is thrown as `error`
 * gets it.
 */
export function ask(send: (handlers: Handlers) => unknown) {
  return new Promise<true>((resolve, reject) => {
    const request = send({
      success: () => resolve(true),
      error: (_subject, failure) => reject(failure),
    });
    // A record that isn't valid is not sent, and nobody calls back. One that the server doesn't know
    // is destroyed without a request as well, but that answers in a moment.
    if (request === false) setTimeout(reject, 20);
  });
}
