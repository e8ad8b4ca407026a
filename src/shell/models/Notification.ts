import type { TemplateResult } from 'lit-html';
import { AppModel } from '#framework';

/** The looks that a notice can take, by the name of its view. */
export type NotificationViewName =
  | 'NotificationView'
  | 'NotificationErrorView'
  | 'NotificationImportantView'
  | 'NotificationAttentionView'
  | 'NotificationInformationView'
  | 'NotificationStartNewCompareView'
  | 'NotificationAddToCartView'
  | 'NotificationAddToWishlistView';

/** The product of a notice that tells where it was added. */
export interface AddedProduct {
  get(name: 'title'): string;
  getProductImage(): string | null;
}

export interface NotificationAttributes {
  /** A text, or its key in the table "default". */
  message: string;
  /** The server's type of message, or "info" for a dark notice. */
  type?: string;
  view: NotificationViewName;
  /** False keeps the notice until it is tapped or swiped away. */
  autohide: boolean;
  /** How long it stays, in ms. Without it, as long as its text takes to read. */
  timeout?: number;
  /** Stands above later notices until it is tapped, or until the next sign-in. */
  explainsSignOut?: boolean;
  showIcon: boolean;
  /** The tags that the message keeps, such as "<b><br>"; all others are dropped. */
  allowedTags?: string;
  /** One more class, such as "grey-background". */
  customCss?: string;
  /** The first-level category ("C3") whose colour marks the notice in place of an icon. */
  categoryId?: string;

  /** Of "NotificationAddToCartView" and "NotificationAddToWishlistView". */
  externalModel?: AddedProduct;
  /** Whether the notice of a product in the cart leads there. */
  clickable?: boolean;
  /** Of "NotificationStartNewCompareView". */
  buttonLabel?: string;
  /** Of "NotificationInformationView": the class that replaces its own. */
  customClass?: string;
  /** Of "NotificationInformationView": shown after the message. */
  customIcon?: TemplateResult;
  /** Of "NotificationInformationView": taps on elements of this class leave the notice open. */
  classCSSWtoNavigate?: string;
}

/** A message that passes over the screen. */
export class Notification extends AppModel<NotificationAttributes> {
  defaults(): NotificationAttributes {
    return { message: '', view: 'NotificationView', autohide: true, showIcon: true };
  }
}
