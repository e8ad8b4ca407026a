/*
 * Shows one product that was chosen from the bundle of a cart line, with its price, delivery
 * estimate, wishlist heart and delete button. CartEntryBundleView creates it and hands it a record
 * through show at each draw. That call must come before any render, because it sets the product
 * and creates the heart that onRender reads. Deleting asks for confirmation first, may go by way
 * of the wishlist, and ends in a change of the chosen quantity in the cart.
 */
import { html } from 'lit-html';
import { ButtonWishlistView } from '#buttons';
import { __, AppView, type BaseViewOptions, ImageView, money } from '#framework';
import {
  AccessibilityAriaLabelsValuesEnum,
  NO_PICTURE,
  openDeliveryInformation,
  openPriceInformation,
} from '#shell';
import { explainStock } from '../../catalogue';
import { Product } from '../../catalogue/models/Product';
import type { Cart } from '../models/Cart';
import type { BundleEntryRecord, CartEntry } from '../models/CartEntries';
import { changeCart } from '../models/changeCart';
import { ConfirmDeleteModal } from './ConfirmDeleteModal';
import { deliveryEstimate } from './deliveryEstimate';
import { saveToWishlist } from './saveToWishlist';
import { writeAmount } from './writeAmount';
import { writePieces } from './writePieces';

interface CartEntryBundleItemSelectedViewOptions extends BaseViewOptions<CartEntry> {
  /** The line that it was chosen for. */
  model: CartEntry;
  cart: Cart;
}

/**
 * What the template needs for one draw. The picture and the heart are the live elements of sub
 * views, so they move into the markup with their state and listeners.
 */
interface ChosenProduct {
  product: Product;
  quantity: number;
  cart: Cart;
  picture: HTMLElement;
  heart: HTMLElement;
  onExplainDelivery(): void;
  onExplainPrice(): void;
  onDelete(): void;
}

/**
 * The price after the choice decides between two blocks: with a value of 5 the product gets
 * paidPrice, with 0 or no price at all it gets freePrice.
 */
const chosenProduct = (chosen: ChosenProduct) => {
  const { product, cart, onExplainDelivery } = chosen;
  return html`
    ${chosen.picture}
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
        cart,
        product,
        isKnown: product.stock() !== undefined,
        onExplain: onExplainDelivery,
      })}
      ${product.get('bundleAfterChoicePrice')?.value ? paidPrice(chosen) : freePrice(chosen)}
    </div>
    <div class="actions">
      ${chosen.heart}
      <button class="tool-button" aria-label=${__('Elimina dal carrello')} @click=${chosen.onDelete}>
        <i class="icon-trash"></i>
      </button>
    </div>`;
};

/**
 * A label stands where the amount would be, and the original price below shows what the product is
 * worth.
 */
const freePrice = ({ product: { attributes }, quantity, onExplainPrice }: ChosenProduct) => html`
  <p class="price">${writePieces(attributes.bundleAfterChoiceLabel, quantity)}</p>
  <p class="reference-price">
    ${attributes.originalPriceLabel} ${writeAmount(attributes.originalPrice)}
    <button
      class="explain"
      aria-label=${AccessibilityAriaLabelsValuesEnum.CALCULATION_PRICE_ICON}
      @click=${onExplainPrice}
    ><i class="icon-info"></i></button>
  </p>`;

/**
 * Called only when bundleAfterChoicePrice has a value, which is what the non-null assertion relies
 * on. The quantity goes with the price paid; the struck-out selling price is written without it.
 */
const paidPrice = ({ product: { attributes, price }, quantity }: ChosenProduct) => html`
  <p class="price">
    ${attributes.bundleAfterChoiceLabel}
    ${writePieces(attributes.bundleAfterChoicePrice!.formattedValue, quantity)}
  </p>
  <p class="reference-price">
    ${attributes.bundlePriceDiscountLabel} <s>${money(price.getSellingPrice())}</s>
    <b>${attributes.bundlePriceDiscountPercentage}</b>
  </p>`;

/** Something that was chosen from the bundle of a line. */
export class CartEntryBundleItemSelectedView extends AppView<CartEntry> {
  declare options: CartEntryBundleItemSelectedViewOptions;
  declare model: CartEntry;

  private product!: Product;
  private quantity = 0;
  private image = new ImageView({ placeholder: NO_PICTURE, size: 'contain' });
  /**
   * Unset until the first show, because the button needs a product as its model.
   */
  private heart!: ButtonWishlistView;

  constructor(options: CartEntryBundleItemSelectedViewOptions) {
    super(options);
    this.addSubView('image', this.image.render());
  }

  addClass() {
    return 'cart-entry-bundle-item selected';
  }

  /**
   * Each call builds a new Product, so the image and the heart have to be pointed at it before the
   * render. Returning the result of render lets the caller collect the view from the same
   * expression.
   */
  show({ product: record, quantity }: BundleEntryRecord) {
    this.product = new Product(record, { parse: true });
    this.quantity = quantity;
    this.image.setSource(this.product.getProductImage());
    this.showHeart();
    return this.render();
  }

  onRender() {
    const { product, quantity, image, heart, options } = this;
    const chosen = chosenProduct({
      product,
      quantity,
      cart: options.cart,
      picture: image.el,
      heart: heart.el,
      onExplainDelivery: () => openDeliveryInformation(this.state!, 'PDPCART'),
      onExplainPrice: () => openPriceInformation(this.state!, 'cart'),
      onDelete: () => this.onDeleteClick(),
    });
    this.renderTemplate(chosen);
  }

  onDeleteClick() {
    // The wishlist answer is tested first and wins over a plain confirmation. If neither is given,
    // the cart stays as it is.
    ConfirmDeleteModal.show({ isInOffer: true }, (_error, isConfirmed, addToWishlist) => {
      if (addToWishlist) {
        // The deletion is handed over as a callback, so it doesn't start here but when
        // saveToWishlist calls it.
        saveToWishlist(this.product, () => this.deleteEntry({ fromWishList: true }));
      } else if (isConfirmed) {
        this.deleteEntry();
      }
    });
  }

  deleteEntry({ fromWishList = false } = {}) {
    const { cart } = this.options;
    const code = this.product.id as string;
    // The quantity is a difference, not a target. Minus infinity outweighs any count, whether 1 or
    // 20 pieces were chosen, so the request doesn't depend on the quantity last shown here.
    changeCart(cart.changeChosenQuantity(this.model, -Infinity, code), {
      isQuiet: fromWishList,
    });
  }

  private showHeart() {
    // There is one heart for the life of the view; later records only change its model.
    if (this.heart) return this.heart.updateModel(this.product);
    this.heart = new ButtonWishlistView({ model: this.product });
    this.addSubView('heart', this.heart.render());
  }
}
