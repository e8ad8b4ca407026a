import { context } from '#framework';
import { createOwnKey } from '../../account/models/createOwnKey';

/** When the app asked for the money, by the number of the order. */
type OpenPayments = Record<string, number>;

/**
 * The orders of a shopper of which nobody knows yet whether they are paid. The device remembers them
 * until that is known; after a sign-out they wait for the same shopper.
 */
export const openPayments = {
  list: (user?: string) => Object.entries(read(user)),

  add(user: string, orderCode: string) {
    context.settings.set(getKey(user), { ...read(user), [orderCode]: Date.now() });
  },

  remove(user: string, orderCode: string) {
    const { [orderCode]: _ended, ...rest } = read(user);
    if (Object.keys(rest).length > 0) context.settings.set(getKey(user), rest);
    else context.settings.remove(getKey(user));
  },
};

function read(user?: string) {
  return context.settings.get<OpenPayments>(getKey(user), {});
}

const getKey = (user?: string) => createOwnKey('payments', user);
