/*
 * Joins two switches to the services behind them. Each starts from its stored setting, and its
 * select event leads to a handler of this page. The push handler passes the choice straight on to
 * the user, if there is one. The fingerprint handler waits for an answer first, and then writes
 * the setting and the switch together, so that both show the same state.
 */
import {
  __,
  context,
  device,
  guardTaps,
  PageView,
  type PageViewOptions,
  pubsub,
  SwitchView,
} from '#framework';
import { platform } from '#platform';
import { createPageBar, Fingerprint, report, requestFingerPrint } from '#shell';

const OFF = 'deactivated';
const ON = 'activated';

/** The phone's services that the app may use. At present none of them can be changed here. */
export class SettingsPage extends PageView {
  protected barColor = 'C0';
  /** Wait for the day on which the phone offers them to the app: no row shows them until then. */
  readonly fingerPrintSwitch = createSwitch(Fingerprint.LS_KEY_ENABLED_FINGERPRINT);
  readonly pushNotificationSwitch = createSwitch('pushNotification:enabled');

  constructor(options: PageViewOptions) {
    super(options);
    this.addSubView('navigationBar', createPageBar(this, { center: __('Impostazioni') }));
    this.addSubView('fingerPrint', this.fingerPrintSwitch);
    this.addSubView('pushNotification', this.pushNotificationSwitch);
    this.listenTo(this.fingerPrintSwitch, 'select', this.onSwitchFingerPrintSelect);
    this.listenTo(this.pushNotificationSwitch, 'select', this.onSwitchPushNotificationSelect);
    report('screenView', { screenType: 'profile', screenName: 'settings' });
  }

  onSwitchFingerPrintSelect(value: string) {
    const { fingerprint } = context;
    const set = (isOn: boolean) => {
      fingerprint.setEnabled(isOn);
      // Silent, so that a switch set back by the code isn't handled as a new choice.
      this.fingerPrintSwitch.selectButton(isOn ? ON : OFF, { silent: true });
    };
    // Turning it off takes a fingerprint: if it is allowed, set(false) follows, and if not,
    // set(true) puts the switch back on.
    if (value === OFF) {
      requestFingerPrint(isAllowed => set(!isAllowed));
      return;
    }
    fingerprint.isAvailable(isAvailable => {
      set(isAvailable);
      if (isAvailable) return;
      const name = __(device.isAndroid() ? 'Fingerprint' : 'Touch ID');
      const problem =
        'Il {fingerprint} su questo dispositivo non è disponibile o non è configurato';
      pubsub.trigger('error', __(problem).replace('{fingerprint}', name));
    });
  }

  onSwitchPushNotificationSelect(value: string) {
    if (value === ON) context.user?.registerForPushNotifications();
    else context.user?.unregisterForPushNotifications();
  }

  /** Opens the phone's own settings. Agreed name. */
  onClickSetting = guardTaps(() => platform.systemSettings?.openApp());
}

/**
 * Reads the setting only once, so a later change of it doesn't move the switch.
 */
function createSwitch(key: string) {
  const selected = context.settings.get(key) ? ON : OFF;
  return new SwitchView({ buttons: [{ value: OFF }, { value: ON }], selected });
}
