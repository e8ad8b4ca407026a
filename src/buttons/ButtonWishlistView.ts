import { html, nothing } from 'lit-html';
import { __, type BaseViewOptions, context, pubsub } from '#framework';
import { AccessibilityAriaLabelsValuesEnum } from '#shell';
import type { BaseProduct } from '../features/catalogue/models/BaseProduct';
import { ButtonView } from './ButtonView';
import { addToWishlist, type WishlistCallback } from './wishlist';
import './ButtonWishlistView.css';

declare module '../framework/pubsub' {
  interface AppEvents {
    /** The shopper has put a product on the wish list, or taken one off. */
    'wishlist:refresh': [];
    /** The wish list is another one than the hearts show. */
    'wishlist:refreshAfterCancel': [];
  }
}

export interface ButtonWishlistViewOptions extends BaseViewOptions<BaseProduct> {
  /** Of a product that isn't saved yet. */
  icon?: 'nvt-icon-heart' | 'icon-wishlist';
  /** Stands below the heart. */
  label?: string;
  /** The list in which the heart stands, for the trackers. Elsewhere the product may name one. */
  itemListName?: string;
}

const filledIcons = {
  'nvt-icon-heart': 'nvt-icon-heart-active dark',
  'icon-wishlist': 'icon-wishlist-fill',
};

/** The heart of a product: filled while the product is on the shopper's wish list. */
export class ButtonWishlistView extends ButtonView<BaseProduct, ButtonWishlistViewOptions> {
  declare model: BaseProduct;

  constructor(options: ButtonWishlistViewOptions) {
    super(options);
    this.setDefaultOptions({ icon: 'nvt-icon-heart', label: '' });
    this.listenTo(pubsub, 'wishlist:refresh wishlist:refreshAfterCancel', this.render);
    this.listenTo(pubsub, 'logout', this.render);
    this.updateModel(options.model);
  }

  addClass() {
    return 'button-wishlist';
  }

  onTap() {
    this.toggle();
  }

  /** Asks for the sign-in first. When the shopper declines it, nothing happens. */
  toggle() {
    const { model, options } = this;
    const onDone: WishlistCallback = (error, action) => {
      if (error) {
        pubsub.trigger('error', error as Error);
        return;
      }
      if (action === 'add')
        pubsub.trigger('notify', model, { view: 'NotificationAddToWishlistView' });
      else pubsub.trigger('notify', __('Il prodotto è stato rimosso.'));
      pubsub.trigger('wishlist:refresh');
    };
    addToWishlist(model, onDone, options.itemListName);
  }

  onRender() {
    const { icon, label } = this.options;
    const isSaved = Boolean(context.user?.wishList.get(this.model.id));
    const { PRODUCT_SAVED_IN_WISHLIST_BUTTON, SAVE_IN_WISHLIST_BUTTON } =
      AccessibilityAriaLabelsValuesEnum;
    this.el.ariaLabel = isSaved ? PRODUCT_SAVED_IN_WISHLIST_BUTTON : SAVE_IN_WISHLIST_BUTTON;
    const heart = html`
      <i class=${isSaved ? filledIcons[icon!] : icon!} aria-hidden="true"></i>
      ${label ? html`<span class="button-wishlist-label" aria-hidden="true">${label}</span>` : nothing}`;
    this.renderTemplate(heart);
  }

  /** Takes another product, and shows at once whether it is saved. */
  updateModel(product?: BaseProduct) {
    if (!product) return;
    if (this.model) this.stopListening(this.model);
    this.model = product;
    this.listenTo(product, 'change:inWishList', this.render);
    if (this.rendered) this.onRender();
  }
}
