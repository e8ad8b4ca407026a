/*
 * A dialog whose button opens the app's page in the store of the platform. onTap closes nothing,
 * so the dialog is still there afterwards.
 */
import { __, context, device, env } from '#framework';
import { openWithInAppBrowser } from '#platform';
import { MessageModalView } from './MessageModalView';

/** The server no longer talks to this version of the app. */
export class MessageUpgradeModalView extends MessageModalView {
  leavesAppOnBack = true;
  protected text = __(
    "Abbiamo apportato molti miglioramenti nell'applicazione. Aggiornala per scoprirli!",
  );
  protected label = __('Aggiorna');

  static open() {
    context.viewstack.pushView(new MessageUpgradeModalView(), { animated: true });
  }

  addClass() {
    return 'message-upgrade-modal';
  }

  protected onTap() {
    // On iOS only the id comes from env; elsewhere env holds the whole address.
    const address = device.isIos()
      ? `itms-apps://apps.apple.com/app/id${env.APP_STORE_ID}`
      : env.GOOGLE_PLAY_URL;
    openWithInAppBrowser(address, '_system');
  }
}
