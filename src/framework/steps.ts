import type { Context, Next, Step } from './context';

/**
 * Runs the steps one after the other, each as soon as the one before it has called `next`.
 * Ends with `onEnd`: without an error after the last step, or with the error that stopped the rest.
 */
export function runInSeries(steps: Step[], context: Context, onEnd: Next) {
  const [step, ...laterSteps] = steps;
  if (!step) return onEnd();

  let isDone = false;
  const next: Next = error => {
    if (isDone) return;
    isDone = true;
    if (error) onEnd(error);
    else runInSeries(laterSteps, context, onEnd);
  };

  const fail = (error: unknown) => {
    reportError(error); // Thrown on, it would end in the code of the step before.
    next(error);
  };
  try {
    const running: unknown = step(context, next);
    if (running instanceof Promise) running.catch(fail);
  } catch (error) {
    fail(error);
  }
}

/** Steps that the others can do without: one that fails is left out. */
export function optional(...steps: Step[]) {
  return steps.map<Step>(step => (context, next) => runInSeries([step], context, () => next()));
}
