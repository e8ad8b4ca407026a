// What environment.test.ts needs of the running app: no screen leads to the switch yet.
import { context } from '../src/framework';

Object.assign(window, {
  auth: context.auth,
  async openSwitch() {
    const { ChangeEnvironmentModal } = await import(
      '../src/shell/views/modals/ChangeEnvironmentModal'
    );
    ChangeEnvironmentModal.show();
  },
});
