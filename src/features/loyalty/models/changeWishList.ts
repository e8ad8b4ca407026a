import { __, type AppModel, askForAnswer, pubsub } from '#framework';
import { coverApp, tellAnswer, type Verdict } from '#shell';
import type { WishList } from './WishList';

/** Missing when a change has succeeded without a word. */
interface WishListResult {
  /** The type of the message that the shopper was shown. */
  status: string;
  /** The request that failed. */
  resp?: unknown;
}

/** An entry, or several. */
interface Changeable extends AppModel {
  getList(): WishList;
}

export type ResultCallback = (result?: WishListResult) => void;

/** Sends a change of the wish list, and tells the shopper what the server says to it. */
export async function changeWishList(
  record: Changeable,
  path: string,
  query: Record<string, string>,
  failureText: string,
  callback: ResultCallback = () => {},
) {
  const options = { url: `${record.url()}/${path}`, params: query };
  let answer: Verdict | null;
  try {
    answer = await coverApp(
      askForAnswer(handlers => record.save(null, { ...options, ...handlers })),
      { loss: __('la lista dei desideri non è cambiata') },
    );
  } catch (resp) {
    pubsub.trigger('error', __(failureText));
    return callback({ status: 'ERROR', resp });
  }
  const status = tellAnswer(answer);
  if (!status) return callback();
  if (status !== 'ERROR') record.getList().refresh(); // what the server has changed, it doesn't say
  callback({ status });
}
