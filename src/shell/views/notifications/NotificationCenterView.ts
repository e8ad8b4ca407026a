import { BaseView, pubsub } from '#framework';
import { report } from '../../analytics';
import { isCodeMissing } from '../../loadCode';
import {
  Notification,
  type NotificationAttributes,
  type NotificationViewName,
} from '../../models/Notification';
import { ServerErrorModalView } from '../modals/ServerErrorModalView';
import {
  explainFailure,
  type Failure,
  getTypeMessage,
  parseJSON,
  type ServerAnswer,
} from './messages';
import {
  NotificationAddToCartView,
  NotificationAddToWishlistView,
} from './NotificationAddToCartView';
import './NotificationCenterView.css';
import { NotificationInformationView } from './NotificationInformationView';
import { NotificationStartNewCompareView } from './NotificationStartNewCompareView';
import {
  NotificationAttentionView,
  NotificationErrorView,
  NotificationImportantView,
  NotificationView,
} from './NotificationView';

declare module '../../../framework/pubsub' {
  interface AppEvents {
    /** Shows a message: a text, the one in a server's answer, or that of a record itself. */
    notify: [payload?: NotifyPayload, options?: NotificationOptions];
    /** Tells what went wrong: a text, or the failure as the callback got it. */
    error: [payload?: string | Failure | null, options?: NotificationOptions];
    /** What the notice on screen was about is over. */
    'notify:over': [];
  }
}

export type NotificationOptions = Partial<NotificationAttributes>;

type NotifyPayload = string | ServerAnswer | Announceable | Notification;

/** A record with a notice of its own, such as a product that was added to the cart. */
export interface Announceable {
  toNotification(): NotificationOptions;
}

const views: Record<NotificationViewName, typeof NotificationView> = {
  NotificationView,
  NotificationErrorView,
  NotificationImportantView,
  NotificationAttentionView,
  NotificationInformationView,
  NotificationStartNewCompareView,
  NotificationAddToCartView,
  NotificationAddToWishlistView,
};

/**
 * Shows every "notify" and "error" at the top of the screen. A new notice replaces the last one, but
 * for the one that explains a sign-out, and a failure that has had consequences: both are told.
 */
export class NotificationCenterView extends BaseView {
  /** The notice on screen. */
  currentNotificationView?: NotificationView;
  private signOutView?: NotificationView;
  /** The failures of this moment only follow from a sign-out. */
  private isExplained = false;

  constructor() {
    super();
    this.listenTo(pubsub, 'login', () => this.signOutView?.hide());
    this.listenTo(pubsub, 'notify', this.parseNotifications);
    this.listenTo(pubsub, 'error', this.parseErrors);
    this.listenTo(pubsub, 'notify:over', () => this.currentNotificationView?.hide());
  }

  addClass() {
    return 'notification-center';
  }

  /** Above the pages and dialogs, below the loading overlay. */
  setZindex() {
    return super.setZindex(20000);
  }

  /** What holds no message is no notice. */
  parseNotifications(payload?: NotifyPayload, options?: NotificationOptions) {
    if (payload instanceof Notification) {
      this.add(payload.set({ ...options }));
    } else if (typeof payload === 'string') {
      this.add(new Notification({ message: payload, ...options }));
    } else if (payload && 'toNotification' in payload) {
      this.add(new Notification({ ...payload.toNotification(), ...options }));
    } else if (payload?.messages || payload?.message) {
      const message = parseJSON(payload);
      const type = getTypeMessage(payload);
      const view = type === 'ERROR' ? 'NotificationErrorView' : 'NotificationView';
      if (message) this.add(new Notification({ message, type, view, ...options }));
    }
  }

  /** A request that a newer one has replaced is no failure for the shopper. */
  parseErrors(payload?: string | Failure | null, options?: NotificationOptions) {
    const failure = typeof payload === 'string' ? { message: payload } : payload;
    if (!failure || [failure.message, failure.statusText].includes('abort')) return;
    if (this.isExplained) return;
    if (isCodeMissing(failure)) return ServerErrorModalView.requestServerErrorModalView();
    const isNewTotal = getTypeMessage(failure) === 'DIFFERENT_TOTAL_PRICE';
    this.sendAnalytics(failure);
    this.add(
      new Notification({
        message: explainFailure(failure),
        view: isNewTotal ? 'NotificationImportantView' : 'NotificationErrorView',
        autohide: !isNewTotal,
        ...options,
      }),
    );
  }

  /** The server says itself what the trackers should know about a failed checkout. */
  sendAnalytics({ responseJSON }: Failure) {
    const checkoutError = responseJSON?.fallenCheckoutGA4EventDTO;
    if (checkoutError?.event) report('checkout_error', checkoutError);
  }

  add(notification: Notification) {
    if (notification.get('explainsSignOut')) return this.explainSignOut(notification);
    const last = this.currentNotificationView;
    const isConsequence = notification.get('view') === 'NotificationAttentionView';
    // A failure hides by itself.
    if (!(isConsequence && last instanceof NotificationErrorView)) last?.destroy();
    this.currentNotificationView = this.show(notification);
  }

  private show(notification: Notification, place: 'append' | 'prepend' = 'append') {
    const view = this.createNotificationView(notification);
    // Screen readers read what enters here: a failure at once, the rest when they have finished.
    this.el.ariaLive = view instanceof NotificationErrorView ? 'assertive' : 'polite';
    this.el[place](view.el);
    view.render();
    return view;
  }

  /**
   * There is one such notice, which may learn later what was lost. Whoever hears of the sign-out in
   * the same moment may report it as well, each in their own words: nobody needs to read that.
   */
  private explainSignOut(notification: Notification) {
    this.isExplained = true;
    setTimeout(() => {
      this.isExplained = false;
    });
    const { signOutView } = this;
    if (!signOutView || signOutView.isLeaving()) {
      this.signOutView = this.show(notification, 'prepend');
    } else {
      signOutView.model.set(notification.attributes);
      signOutView.render();
    }
  }

  createNotificationView(notification: Notification) {
    return new views[notification.get('view')]({ model: notification, parent: this });
  }
}
