/*
 * Shows one product that was chosen from the bundle of a cart line, with its delivery estimate,
 * its price and the buttons to save or remove it. `show` must come before any drawing or deleting:
 * it makes the product out of a record, and the template, the heart and the deletion all work on
 * that product. A deletion goes from the confirmation through `changeCart` to the cart, which gets
 * the line together with the product's id.
 */
import { html, render } from 'lit-html';
import { ButtonWishlistView } from '../../buttons';
import { explainStock } from '../../catalogue';
import { Product } from '../../catalogue/models/Product';
import { __, AppView, type BaseViewOptions, ImageView, money } from '../../framework';
import {
  AccessibilityAriaLabelsValuesEnum,
  NO_PICTURE,
  openDeliveryInformation,
  openPriceInformation,
} from '../../shell';
import type { Cart } from '../models/Cart';
import type { BundleEntryRecord, CartEntry } from '../models/CartEntries';
import { ConfirmDeleteModal } from './ConfirmDeleteModal';
import { changeCart } from './changeCart';
import { deliveryEstimate } from './deliveryEstimate';
import { saveToWishlist } from './saveToWishlist';
import { writeAmount } from './writeAmount';

interface CartEntryBundleItemSelectedViewOptions extends BaseViewOptions<CartEntry> {
  /** The line that it was chosen for. */
  model: CartEntry;
  cart: Cart;
}

/**
 * The picture and the heart are put in as the elements of their own views. A price after the
 * choice that is missing or 0 leads to `freePrice`, while one of 5 leads to `paidPrice`.
 */
const chosenProduct = (view: CartEntryBundleItemSelectedView) => {
  const { product, image, heart } = view;
  return html`
    ${image.el}
    <div class="texts">
      <p class="name">${product.get('title')}</p>
      <p class="stock">
        ${__('Disponibile')}
        <button
          class="explain"
          aria-label=${__('Cosa significa?')}
          @click=${() => explainStock(product)}
        ><i class="icon-question"></i></button>
      </p>
      ${deliveryEstimate({
        cart: view.options.cart,
        product,
        isKnown: product.stock() !== undefined,
        onExplain: () => openDeliveryInformation(view.state!, 'PDPCART'),
      })}
      ${product.get('bundleAfterChoicePrice')?.value ? paidPrice(product) : freePrice(view)}
    </div>
    <div class="actions">
      ${heart.el}
      <button class="tool-button" aria-label=${__('Elimina dal carrello')} @click=${view.onDeleteClick}>
        <i class="icon-trash"></i>
      </button>
    </div>`;
};

/**
 * Takes the whole view, not just the product, because the explanation of the price is opened with
 * the view's state.
 */
const freePrice = ({ product, state }: CartEntryBundleItemSelectedView) => {
  const { bundleAfterChoiceLabel, originalPriceLabel, originalPrice } = product.attributes;
  return html`
    <p class="price">${bundleAfterChoiceLabel}</p>
    <p class="reference-price">
      ${originalPriceLabel} ${writeAmount(originalPrice)}
      <button
        class="explain"
        aria-label=${AccessibilityAriaLabelsValuesEnum.CALCULATION_PRICE_ICON}
        @click=${() => openPriceInformation(state!, 'cart')}
      ><i class="icon-info"></i></button>
    </p>`;
};

/**
 * The price after the choice is surely there, since `chosenProduct` comes here only if it has a
 * value other than 0.
 */
const paidPrice = ({ attributes, price }: Product) => html`
  <p class="price">
    ${attributes.bundleAfterChoiceLabel} ${attributes.bundleAfterChoicePrice!.formattedValue}
  </p>
  <p class="reference-price">
    ${attributes.bundlePriceDiscountLabel} <s>${money(price.getSellingPrice())}</s>
    <b>${attributes.bundlePriceDiscountPercentage}</b>
  </p>`;

/** Something that was chosen from the bundle of a line. */
export class CartEntryBundleItemSelectedView extends AppView<CartEntry> {
  declare options: CartEntryBundleItemSelectedViewOptions;
  declare model: CartEntry;

  /**
   * Unset until `show` has run, like `heart`; the constructor fills neither of them.
   */
  product!: Product;
  image = new ImageView({ placeholder: NO_PICTURE, size: 'contain' });
  heart!: ButtonWishlistView;

  constructor(options: CartEntryBundleItemSelectedViewOptions) {
    super(options);
    this.addSubView('image', this.image.render());
  }

  addClass() {
    return 'cart-entry-bundle-item selected';
  }

  /**
   * May be called again with another record: the product is made anew, while the views of the
   * picture and the heart stay and are only given the new one.
   */
  show({ product: record }: BundleEntryRecord) {
    this.product = new Product(record, { parse: true });
    this.image.setSource(this.product.getProductImage());
    this.showHeart();
    return this.render();
  }

  onRender() {
    // With `host`, lit-html calls the listeners with this view as `this`, so the template can hand
    // over `onDeleteClick` unbound.
    render(chosenProduct(this), this.el, { host: this });
  }

  onDeleteClick() {
    // The wish list is asked about first, so it wins if both answers are true. The deletion is
    // then left to the callback of `saveToWishlist`. If neither is true, the cart stays as it is.
    ConfirmDeleteModal.show((_error, isConfirmed, addToWishlist) => {
      if (addToWishlist) {
        saveToWishlist(this.product, () => this.deleteEntry({ fromWishList: true }));
      } else if (isConfirmed) {
        this.deleteEntry();
      }
    });
  }

  deleteEntry({ fromWishList = false } = {}) {
    const { cart } = this.options;
    const code = this.product.id as string;
    // Minus infinity outweighs whatever quantity there is, so none has to be looked up here. The
    // id tells which product of the line is meant.
    changeCart(done => cart.addQuantityToBundleEntry(this.model, -Infinity, done, code), {
      isQuiet: fromWishList,
    });
  }

  private showHeart() {
    // The heart is made and added as a subview only the first time; a second one would leave the
    // old one behind.
    if (this.heart) return this.heart.updateModel(this.product);
    this.heart = new ButtonWishlistView({ model: this.product });
    this.addSubView('heart', this.heart.render());
  }
}
