/** What the app has told outside services in a browser, the newest last: `_sent` in the console. */
const sentCalls: NonNullable<Window['_sent']> = [];
window._sent = sentCalls;

/**
 * Stands in for a service that only listens: notes each call. `answers` says what the operations give
 * back that have an answer.
 */
export function recordCalls<Service extends object>(
  service: string,
  answers: Partial<Service> = {},
  /** Whose values nobody should read. */
  secretOperation = '',
): Service {
  const give = answers as Record<string, undefined | ((...values: unknown[]) => unknown)>;
  return new Proxy({} as Service, {
    get:
      (_target, operation: string) =>
      (...values: unknown[]) => {
        sentCalls.push([service, operation, ...(operation === secretOperation ? [] : values)]);
        return give[operation] ? give[operation](...values) : Promise.resolve();
      },
  });
}
