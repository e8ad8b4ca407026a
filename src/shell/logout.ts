import { __, type Context } from '#framework';
import { askFirst } from './views/modals/ConfirmDeleteCommonModal';

/** Signs the shopper out, but asks first. Calls back only when it happens. */
export async function logout(context: Context, callback: () => void = () => {}) {
  const isLeaving = await askFirst({
    title: __('Stai per uscire dal tuo account, confermi?'),
    message: __('Confermi di voler uscire?'),
    confirm: __('Esci'),
  });
  if (!isLeaving) return;
  context.auth.logout();
  callback();
}
