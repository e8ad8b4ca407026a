/*
 * Draws the notice of a product that was added: picture, confirmation, title and, if the model is
 * clickable, a button to the cart. The constructor registers the picture as a subview, content()
 * places its element, and onRender() renders it after the base class has done its part. The
 * variant for the wish list changes only the icon, the confirmation and the class.
 */
import { html, nothing } from 'lit-html';
import { __, context, ImageView } from '#framework';
import { NotificationView, type NotificationViewOptions } from './NotificationView';

/** A product went into the cart. */
export class NotificationAddToCartView extends NotificationView {
  protected icon = 'icon-cart';
  protected confirmation = 'Prodotto aggiunto al carrello';

  constructor(options: NotificationViewOptions) {
    super(options);
    const picture = new ImageView({ src: this.model.get('externalModel')!.getProductImage() });
    this.addSubView('picture', picture);
  }

  addClass() {
    return 'notification-add-to-cart';
  }

  onRender() {
    super.onRender();
    this.getSubView<ImageView>('picture')!.render();
  }

  protected content() {
    const { externalModel, clickable } = this.model.attributes;
    const openCart = () => context.page.navigate('cart', { trigger: true });
    return html`
      ${this.getSubView('picture')!.el}
      <div>
        <p class="message">${__(this.confirmation)}</p>
        <p class="name">${externalModel!.get('title')}</p>
        ${
          clickable
            ? html`<button class="action" @click=${openCart}>${__('Vai al carrello')}</button>`
            : nothing
        }
      </div>`;
  }
}

/** A product went into the wish list. */
export class NotificationAddToWishlistView extends NotificationAddToCartView {
  protected icon = 'icon-heart';
  /**
   * content() reads this while drawing; in the base constructor the field would still hold the
   * text about the cart.
   */
  protected confirmation = 'Prodotto aggiunto alla lista desideri';

  addClass() {
    return 'notification-add-to-wish';
  }
}
