import { pubsub } from '#framework';
import type { ServerAnswer } from '../../../shell/views/notifications/messages';

export type { ServerAnswer };

/** Tells the shopper what the server says, or else in these words that it is done. */
export function announce(answer: ServerAnswer | null | undefined, words: string) {
  const hasMessage = answer?.message || answer?.messages;
  pubsub.trigger('notify', hasMessage ? answer : words);
}
