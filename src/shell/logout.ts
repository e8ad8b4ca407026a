import { __, type Context } from '../framework';
import { ConfirmDeleteCommonModal } from './views/modals/ConfirmDeleteCommonModal';

/** Signs the shopper out, but asks first. Calls back only when it happens. */
export function logout(context: Context, callback: () => void = () => {}) {
  const question = {
    type: 'confirm-delete-common',
    title: __('Stai per uscire dal tuo account, confermi?'),
    message: __('Confermi di voler uscire?'),
    buttons: { cancel: __('Annulla'), confirm: __('Esci') },
  } as const;
  ConfirmDeleteCommonModal.show(question, (_error, isConfirmed) => {
    if (!isConfirmed) return;
    context.auth.logout();
    callback();
  });
}
