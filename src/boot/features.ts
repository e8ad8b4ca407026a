import type { AjaxError, AppModel, Context } from '../framework';
import { later } from './later';

type Callback<Answer> = (error?: Partial<AjaxError> | null, answer?: Answer) => void;

/**
 * What the start of the app needs of the features. When one is there, its line joins:
 *
 *     me: user.me,
 */
export const features = {
  me: later<(context: Context, userId: string, done: Callback<AppModel>) => void>('user'),
  fetchWishList: later<(user: AppModel) => void>('wish list'),
};
