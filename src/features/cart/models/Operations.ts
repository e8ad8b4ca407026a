import { askForAnswer, call, calledOff, env, REQUEST_TIME } from '#framework';
import type { HybrisAuth } from '../../account/models/HybrisAuth';

const timedOut = { status: 0, statusText: 'timeout' };

/** A request may have to get a token first, and be sent once more with another one. */
const STEP_TIME = 3 * REQUEST_TIME;

/**
 * Runs what is done to a cart one after the other: each operation when those before it have ended,
 * and to its end for the shopper who was signed in when its turn came.
 */
export class Operations {
  /** All that was begun has ended. */
  areOver = false;
  private last: Promise<unknown> = Promise.resolve();
  /** The shopper for whom the running operation acts. */
  private actingFor?: string;

  constructor(
    private auth: HybrisAuth,
    private onOver = () => {},
  ) {}

  run<Answer>(work: () => Promise<Answer>) {
    this.areOver = false;
    const deadline = Date.now() + REQUEST_TIME;
    const operation = this.last.then(async () => {
      await this.renewToken(deadline - Date.now());
      this.actingFor = this.getUserId();
      try {
        return await work();
      } catch (failure) {
        throw failure ?? calledOff; // a request that was never sent gives no reason
      } finally {
        this.actingFor = undefined;
      }
    });
    const end = operation
      .catch(() => {})
      .then(() => {
        if (end !== this.last) return;
        this.areOver = true;
        this.onOver();
      });
    this.last = end;
    return operation;
  }

  /** Takes the next step of the running operation, unless its shopper has left. */
  async go<Answer>(step: () => Promise<Answer>) {
    const user = this.getUserId();
    await this.renewToken();
    if (!this.isHere(user)) throw calledOff;
    return within(STEP_TIME, step());
  }

  /** Takes a step that asks the server, and gives what it answers. */
  send(request: Parameters<typeof askForAnswer>[0]) {
    return this.go(() => askForAnswer(request));
  }

  /** While somebody's token has run out, they count as not signed in. */
  isLogged() {
    return this.getUserId() !== env.API_USER_ANONYMOUS;
  }

  /** As the addresses name the shopper. Whoever has a token that has run out is nobody. */
  getUserId() {
    const { auth, actingFor } = this;
    return actingFor ?? (auth.isLoggedIn() ? auth.userId! : env.API_USER_ANONYMOUS);
  }

  /** Whoever wasn't signed in may have done so since: that is the same shopper. */
  isHere(user: string) {
    return user === env.API_USER_ANONYMOUS || user === this.auth.userId;
  }

  /** Without a connection the token client waits for one. An operation doesn't: it fails. */
  private async renewToken(time = REQUEST_TIME) {
    if (!this.auth.shouldRefreshToken()) return;
    await within(
      time,
      call(done => this.auth.getToken(done)),
    );
  }
}

/** Takes several steps at once. Also after a failure: none may end in the next operation. */
export async function takeAll(steps: Promise<unknown>[]) {
  await Promise.allSettled(steps);
  return Promise.all(steps);
}

function within<Answer>(time: number, work: Promise<Answer>) {
  return new Promise<Answer>((resolve, reject) => {
    const timer = setTimeout(reject, time, timedOut);
    work.then(resolve, reject).finally(() => clearTimeout(timer));
  });
}
