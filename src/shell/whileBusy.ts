import { context, pubsub } from '../framework';

let worksCount = 0;

/** Covers the app until the work has ended. A failure is told to the shopper, and gives no answer. */
export async function whileBusy<Answer>(work: Promise<Answer>): Promise<Answer | undefined> {
  try {
    return await coverApp(work);
  } catch (error) {
    pubsub.trigger('error', error as Error);
  }
}

/** Covers the app until the last of its works has ended. */
export async function coverApp<Answer>(work: Promise<Answer>) {
  const { loadingScreen } = context;
  if (worksCount === 0) loadingScreen.show();
  worksCount += 1;
  try {
    return await work;
  } finally {
    worksCount -= 1;
    if (worksCount === 0) loadingScreen.hide();
  }
}
