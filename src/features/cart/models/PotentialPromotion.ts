import { AppModel } from '#framework';
import type { NotificationOptions } from '#shell';

/** A promotion that a product could take, as the notice about it shows it. */
export class PotentialPromotion extends AppModel<{
  title?: string;
  /** Markup. */
  description: string;
}> {
  toNotification(): NotificationOptions {
    return { message: this.get('description'), autohide: false };
  }
}
