type Callback<Answer extends unknown[]> = (...answer: Answer) => void;

/**
 * A request that runs once at a time and answers everybody who asked for it meanwhile, in their
 * order: what they send next may replace what somebody before them has sent.
 */
export class SharedRequest<Answer extends unknown[]> {
  private callbacks: Callback<Answer>[] = [];

  ask(callback: Callback<Answer>, send: (done: Callback<Answer>) => void) {
    this.callbacks.push(callback);
    if (this.callbacks.length > 1) return;
    send((...answer) => {
      for (const callback of this.callbacks.splice(0)) {
        try {
          callback(...answer);
        } catch (error) {
          reportError(error); // the others still wait for their answer
        }
      }
    });
  }
}
