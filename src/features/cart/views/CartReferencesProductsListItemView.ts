/*
 * Draws one product with its image, title, price and a button for the cart. On each pass onRender
 * hands the current model to the image view and the button and puts both elements into the
 * template. The two subviews are rendered from here on the first pass only and are reused
 * afterwards.
 */
import { html, nothing } from 'lit-html';
import { ButtonCartView } from '#buttons';
import { __, ImageView, ListItemView, money } from '#framework';
import type { Product } from '../../catalogue/models/Product';

interface SuggestedProduct {
  product: Product;
  thumbnail: HTMLElement;
  button: HTMLElement;
}

/**
 * A product discounted by 25% from 40 shows its price from writePrice, then 40 struck through and
 * -25%; without a discount the first price stands alone.
 */
const suggestedProduct = ({ product, thumbnail, button }: SuggestedProduct) => {
  const { attributes: price } = product.price;
  return html`
    ${thumbnail}
    <button class="title">${product.get('title')}</button>
    <p class="price">
      <b>${product.writePrice()}</b>
      ${
        price.isDiscounted
          ? html`
              <s>${money(price.originalValue!)}</s>
              <b>-${price.discountedPercentage}%</b>`
          : nothing
      }
    </p>
    ${button}`;
};

/** A product that goes well with one in the cart, with a button that adds it. */
export class CartReferencesProductsListItemView extends ListItemView<Product> {
  declare model: Product;

  private thumbnail = new ImageView({ viewport: { width: 72, height: 72 } });
  private button?: ButtonCartView;

  onRender(rendered: boolean) {
    const { model, thumbnail } = this;
    thumbnail.setSource(model.getProductImage());
    this.button ??= this.createButton();
    this.button.setModel(model);
    const content = suggestedProduct({
      product: model,
      thumbnail: thumbnail.el,
      button: this.button.el,
    });
    this.renderTemplate(content);
    if (rendered) return;
    thumbnail.render();
    this.button.render();
  }

  /**
   * Registers the thumbnail as well as the button, so it must run just once; the ??= in onRender
   * sees to that.
   */
  private createButton() {
    const button = new ButtonCartView({
      model: this.model,
      type: 'big',
      label: __('Aggiungi'),
      analyticsScreenName: 'cartReferences',
    });
    this.addSubView('thumbnail', this.thumbnail);
    this.addSubView('buttonCart', button);
    return button;
  }
}
