import { __, context } from '#framework';
import { MessageModalView } from './MessageModalView';

/** The server is away: the app can only start anew, by itself when the connection is back. */
export class ServerErrorModalView extends MessageModalView {
  leavesAppOnBack = true;
  protected text = __('Abbiamo avuto difficoltà a contattare il server. Riprova più tardi.');
  protected label = __('Riprova');

  constructor() {
    super();
    this.listenToOnce(context.network, 'online', this.onTap);
  }

  static requestServerErrorModalView() {
    if (context.viewstack.exists(ServerErrorModalView)) return; // several requests may find out
    context.viewstack.pushView(new ServerErrorModalView(), { animated: true });
  }

  addClass() {
    return 'server-error-modal';
  }

  protected onTap() {
    location.reload();
  }
}
