import { __, type AppModel, askForAnswer, pubsub } from '../../framework';
import { coverApp } from '../../shell';

interface Message {
  type: string;
  message: string;
}

/** Missing when a change has succeeded without a word. */
interface WishListResult {
  /** The type of the message that the shopper was shown. */
  status: string;
  /** The request that failed. */
  resp?: unknown;
}

export type ResultCallback = (result?: WishListResult) => void;

/** Sends a change of the wish list, and tells the shopper what the server says to it. */
export async function changeWishList(
  record: AppModel,
  url: string,
  query: Record<string, string>,
  failureText: string,
  callback: ResultCallback = () => {},
) {
  const options = { url, params: query };
  let answer: { messages?: Message[] } | null;
  try {
    answer = await coverApp(
      askForAnswer(handlers => record.save(null, { ...options, ...handlers })),
    );
  } catch (resp) {
    pubsub.trigger('error', __(failureText));
    return callback({ status: 'ERROR', resp });
  }
  const [message] = answer?.messages ?? [];
  if (!message) return callback();
  pubsub.trigger(message.type === 'ERROR' ? 'error' : 'notify', message.message);
  callback({ status: message.type });
}
