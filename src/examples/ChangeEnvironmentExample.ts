/*
 * Opens the environment dialog from a single button on a root page, after giving the shared
 * context an auth whose logout does nothing.
 */
import { context } from '#framework';
import { ChangeEnvironmentModal } from '../shell/views/modals/ChangeEnvironmentModal';
import type { Example } from './Example';
import { RootStackView } from './RootStackView';

export const changeEnvironmentExample: Example = {
  title: 'ChangeEnvironmentModal',
  create() {
    Object.assign(context, { auth: { logout() {} } });
    return new RootStackView({ 'Cambia ambiente': () => ChangeEnvironmentModal.show() });
  },
};
