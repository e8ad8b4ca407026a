/*
 * Fills one row of a product list with an image, a title, a price and a big button for the cart.
 * The view owns the image and the button, and a lit-html template places their elements. A
 * repeated render hands both the current product and writes the texts again.
 */
import { html, nothing, render } from 'lit-html';
import { ButtonCartView } from '../../buttons';
import type { Product } from '../../catalogue/models/Product';
import { __, ImageView, ListItemView } from '../../framework';

interface SuggestedProduct {
  product: Product;
  thumbnail: HTMLElement;
  button: HTMLElement;
}

const suggestedProduct = ({ product, thumbnail, button }: SuggestedProduct) => {
  const { attributes: price } = product.price;
  const [whole, decimals] = product.price.splitSellingPrice();
  return html`
    ${thumbnail}
    <button class="title">${product.get('title')}</button>
    <p class="price">
      <b>${price.currency}${whole},${decimals}</b>
      ${
        price.isDiscounted
          ? html`
              <s>${price.currency} ${price.originalValueInt},${price.originalValueDecimal}</s>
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
    // Made at the first render and then kept, so the two subviews are registered once. Passing the
    // model here as well lets the same button follow a row whose model has changed.
    this.button ??= this.createButton();
    this.button.setModel(model);
    const content = suggestedProduct({
      product: model,
      thumbnail: thumbnail.el,
      button: this.button.el,
    });
    render(content, this.el);
    // The subviews draw themselves once, after the template has put their elements in the row.
    // Later renders reach them through setSource and setModel alone.
    if (rendered) return;
    thumbnail.render();
    this.button.render();
  }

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
