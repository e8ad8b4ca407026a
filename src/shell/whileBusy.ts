import { __, context, isCalledOff, pubsub } from '#framework';
import { tellSignOut } from './tellSignOut';

interface CoverOptions {
  /** Milliseconds on top of those that the cover waits until it can be seen. */
  delay?: number;
  /** Taps count until then: none of them would send something again. */
  allowsTaps?: boolean;
  /** What the shopper reads when it fails by a sign-out: "l'indirizzo non è stato salvato". */
  loss?: string;
}

let worksCount = 0;
/** Whether all of them allow taps. */
let areTapsAllowed = true;
/** How often the server has signed somebody out in this run. */
let endedSessions = 0;
/** The same when the first of the works has begun. */
let endedBefore = 0;

/**
 * Covers the app until the work has ended. The shopper is told of a failure, which gives no answer:
 * `if (await whileBusy(ask(options => address.save(fields, options)))) this.close()`.
 */
export async function whileBusy<Answer>(
  work: Promise<Answer>,
  options?: CoverOptions,
): Promise<Answer | undefined> {
  try {
    return await coverApp(work, options);
  } catch (error) {
    if (!isCalledOff(error)) pubsub.trigger('error', error as Error);
  }
}

/** Covers the app until the last of its works has ended. */
export async function coverApp<Answer>(
  work: Promise<Answer>,
  {
    delay,
    allowsTaps = false,
    loss = __('quello che stavi facendo non è andato a buon fine'),
  }: CoverOptions = {},
) {
  const { auth, loadingScreen } = context; // the examples have none of them
  if (worksCount === 0) endedBefore = endedSessions;
  if (worksCount === 0 || (areTapsAllowed && !allowsTaps)) {
    loadingScreen?.show(delay, !allowsTaps);
    areTapsAllowed = allowsTaps;
  }
  worksCount += 1;
  try {
    return await work;
  } catch (failure) {
    // Whoever is back fails by something else.
    if (endedSessions > endedBefore && !auth.authToken) tellSignOut(loss);
    throw failure;
  } finally {
    worksCount -= 1;
    if (worksCount === 0) loadingScreen?.hide();
  }
}

/**
 * For a change that the screen shows at once. When it fails, whoever has made it reads so, and has back
 * what was there before: the next shopper has nothing to do with it.
 */
export async function inBackground(change: Promise<unknown>, loss: string, restore = () => {}) {
  const { auth, user } = context;
  const before = endedSessions;
  try {
    await change;
  } catch (failure) {
    if (context.user === user) {
      restore();
      pubsub.trigger('error', failure as Error);
    } else if (endedSessions > before && !auth.authToken) tellSignOut(loss);
  }
}

/** Before a sign-out that nobody has asked for. What the app is busy with may fail by it. */
export function onSessionEnd() {
  endedSessions += 1;
  tellSignOut();
}

/** Lets the shopper answer something in the midst of a work that covers the app. */
export async function uncoverApp<Answer>(question: Promise<Answer>) {
  const { loadingScreen } = context;
  worksCount -= 1;
  if (worksCount === 0) loadingScreen?.hide();
  try {
    return await question;
  } finally {
    if (worksCount === 0) loadingScreen?.show();
    worksCount += 1;
  }
}
