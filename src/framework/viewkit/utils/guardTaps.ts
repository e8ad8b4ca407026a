/**
 * The first call acts; calls that come before `wait` milliseconds of quiet are dropped and start
 * the wait again. So a nervous double tap opens one page.
 */
export function guardTaps<Arguments extends unknown[], Result>(
  action: (...args: Arguments) => Result,
  wait = 500,
) {
  let last = Number.NEGATIVE_INFINITY;
  return (...args: Arguments) => {
    const now = Date.now();
    const isQuiet = now - last >= wait;
    last = now;
    if (isQuiet) return action(...args);
    const [event] = args;
    if (event instanceof Event) event.preventDefault(); // a link would take the shopper out of the app
    return undefined;
  };
}
