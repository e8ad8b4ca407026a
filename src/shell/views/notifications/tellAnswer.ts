import { pubsub } from '#framework';
import type { NotificationOptions } from './NotificationCenterView';

/** An answer that looks successful, and may refuse all the same. */
export interface Verdict {
  messages?: { type: string; message: string }[];
}

/** Shows the first message of an answer, and gives its type: "ERROR" when the server refuses. */
export function tellAnswer(answer: Verdict | null | undefined, options?: NotificationOptions) {
  const [message] = answer?.messages ?? [];
  if (message?.type === 'ERROR') pubsub.trigger('error', message.message);
  else if (message) pubsub.trigger('notify', message.message, options);
  return message?.type;
}
