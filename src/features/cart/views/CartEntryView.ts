/*
 * Shows one line of the cart and sends what the shopper changes in it. A render gathers the state
 * and the callbacks into one object, and template functions build the markup from it around the
 * elements of the subviews. Taps on the stepper are counted and shown at once, then sent together
 * after a pause, so the quantity on screen can run ahead of the model. Deleting and moving to the
 * wish list ask first and end in a cart change too. The suggestions are created only when the line
 * comes near the screen.
 */
import { html, nothing } from 'lit-html';
import { __, AppView, type BaseViewOptions, ImageView, money, pubsub } from '#framework';
import {
  AccessibilityAriaLabelsValuesEnum,
  NO_PICTURE,
  openDeliveryInformation,
  openPriceInformation,
  richText,
} from '#shell';
import { describeStock, explainStock, openProductPage } from '../../catalogue';
import type { Product } from '../../catalogue/models/Product';
import { listReferencePrices } from '../../catalogue/models/referencePrices';
import type { Cart } from '../models/Cart';
import type { LineDiscount } from '../models/CartDiscounts';
import type { CartEntry } from '../models/CartEntries';
import { changeCart } from '../models/changeCart';
import { CartEntryBundleView } from './CartEntryBundleView';
import { CartEntryServicesModalView } from './CartEntryServicesModalView';
import { CartEntryServicesView } from './CartEntryServicesView';
import { CartReferencesProductsList } from './CartReferencesProductsList';
import { ConfirmDeleteModal } from './ConfirmDeleteModal';
import { deliveryEstimate } from './deliveryEstimate';
import { saveToWishlist } from './saveToWishlist';
import { stepper } from './stepper';
import { writeAmount } from './writeAmount';
import './CartEntryView.css';

interface CartEntryViewOptions extends BaseViewOptions<CartEntry> {
  model: CartEntry;
  cart: Cart;
}

/** A product in the cart, with what comes with it and what goes well with it. */
interface CartLine {
  entry: CartEntry;
  cart: Cart;
  picture: HTMLElement;
  controls: LineControls;
  /** The promotions that have fired for it. */
  discounts: LineDiscount[];
  services: HTMLElement;
  /**
   * Left out when the bundle has nothing to offer.
   */
  bundle?: HTMLElement;
  /**
   * Missing until the line has come near the screen. The section then already has its title, if
   * there are references.
   */
  suggestions?: HTMLElement;
  onOpenProduct(): void;
  onExplainStock(): void;
  onExplainDelivery(): void;
  onExplainPrice(): void;
}

interface LineControls {
  quantity: number;
  /** While a promotion has fired for the line, its quantity stays. */
  isLocked: boolean;
  onAdd(): void;
  onSubtract(): void;
  onSave(): void;
  onDelete(): void;
}

/**
 * The services section is hidden rather than left out when there are none, so the element of its
 * subview keeps its place.
 */
const cartLine = (line: CartLine) => {
  const { entry, cart, onOpenProduct } = line;
  const { product } = entry;
  return html`
    <button class="picture" tabindex="-1" aria-hidden="true" @click=${onOpenProduct}>
      ${line.picture}
    </button>
    <div class="product">
      <h2><button @click=${onOpenProduct}>${product.get('title')}</button></h2>
      ${stock(product, line.onExplainStock)}
      ${deliveryEstimate({ cart, product, onExplain: line.onExplainDelivery })}
    </div>
    <div class="price-block">
      ${hasBundlePrice(entry) ? bundlePrice(entry) : ordinaryPrice(line)}
    </div>
    ${controls(line.controls)}
    ${line.discounts.length > 0 ? activePromotions(line.discounts) : nothing}
    <section class="services" ?hidden=${entry.services.length === 0}>
      <h3>${__('Servizi aggiuntivi')}</h3>
      ${line.services}
    </section>
    ${line.bundle}
    ${
      entry.productsReferences.length > 0
        ? html`
            <section class="suggestions">
              <h3>${__('Con questo prodotto ti suggeriamo di acquistare')}</h3>
              <div>${line.suggestions}</div>
            </section>`
        : nothing
    }`;
};

const stock = (product: Product, onExplain: () => void) => {
  // Without stock the text still shows, but the disabled button opens no explanation.
  const isInStock = product.isInStock();
  return html`
    <button
      class="stock ${isInStock ? '' : 'no-stock'}"
      ?disabled=${!isInStock}
      @click=${onExplain}
    >${describeStock(product)}</button>`;
};

const ordinaryPrice = ({ entry: { product }, cart, onExplainPrice }: CartLine) => {
  const { attributes } = product;
  const { chipLabel, crossedOutPrice } = attributes;
  // The cart's message only makes sense beside a crossed-out price, so without one the note is
  // falsy and nothing is drawn.
  const note = crossedOutPrice && cart.get('crossedOutPriceMessage');
  return html`
    ${chipLabel ? html`<p class="chip">${chipLabel} <i class="icon-heart"></i></p>` : nothing}
    <p class="price">
      ${money(product.price.getSellingPrice())}
      <button
        class="explain"
        aria-label=${AccessibilityAriaLabelsValuesEnum.CALCULATION_PRICE_ICON}
        @click=${onExplainPrice}
      ><i class="icon-info"></i></button>
    </p>
    ${listReferencePrices(attributes).map(
      ([text, percentage]) => html`<p class="reference-price">${text} <b>${percentage}</b></p>`,
    )}
    ${note ? html`<p class="note">${note}</p>` : nothing}`;
};

/** Whether something was chosen from the line's bundle that has a price. */
function hasBundlePrice(entry: CartEntry) {
  // Only the first chosen item is looked at. Without one, or without a price on it,
  // Number(undefined) gives NaN, and NaN > 0 is false, so the ordinary price is shown.
  const [chosen] = entry.get('accordionEntries') ?? [];
  return Number(chosen?.product.bundleAfterChoicePrice?.value) > 0;
}

/** With each thing chosen from its bundle, one piece of the product itself costs less. */
const bundlePrice = (entry: CartEntry) => {
  const { attributes } = entry.product;
  const { quantity = 0, accordionEntries = [], singleProductPrice } = entry.attributes;
  const chosen = accordionEntries.reduce((sum, item) => sum + item.quantity, 0);
  // Splits the line into pieces at the bundle price and pieces at the single price. With 3 pieces
  // and 1 chosen item, others is 2: the bundle price gets "× 1" and the single price "× 2". With 2
  // pieces and 3 chosen items the difference would be -1, so it is held at 0 and the bundle price
  // stands alone, without a count.
  const others = Math.max(0, quantity - chosen);
  return html`
    <p class="price">
      <i class="icon-tag"></i> ${attributes.bundleAfterChoiceLabel}
      ${money(attributes.bundleAfterChoicePrice?.value ?? 0)}
      ${others > 0 ? html`<small>× ${quantity - others}</small>` : nothing}
    </p>
    <p class="reference-price">
      ${attributes.bundlePriceDiscountLabel}
      <s>${writeAmount(singleProductPrice)}</s>
      <b>${attributes.bundlePriceDiscountPercentage}</b>
    </p>
    ${
      others > 0
        ? html`
            <p class="price">
              ${money(singleProductPrice?.value ?? 0)} <small>× ${others}</small>
            </p>`
        : nothing
    }`;
};

/**
 * A lock stops both directions of the stepper, while saving and deleting stay possible.
 */
const controls = ({
  quantity,
  isLocked,
  onAdd,
  onSubtract,
  onSave,
  onDelete,
}: LineControls) => html`
  <div class="controls">
    ${stepper({
      label: __('Quantità'),
      quantity,
      canSubtract: !isLocked && quantity > 0,
      canAdd: !isLocked,
      onSubtract,
      onAdd,
    })}
    <button class="tool-button" aria-label=${__('Salva nella lista dei desideri')} @click=${onSave}>
      <i class="icon-heart"></i>
    </button>
    <button class="tool-button" aria-label=${__('Elimina dal carrello')} @click=${onDelete}>
      <i class="icon-trash"></i>
    </button>
  </div>`;

const activePromotions = (discounts: LineDiscount[]) => html`
  <section class="promotions">
    <h3>${__('Offerte attive')}</h3>
    <ul>
      ${discounts.map(
        ({ title = '' }) =>
          html`<li><i class="icon-check"></i> <span>${richText(title)}</span></li>`,
      )}
    </ul>
  </section>`;

/** How long a shopper may take from one tap on the stepper to the next, in ms. */
const TAP_PAUSE = 500;

/** A line of the cart. It follows its record, which stays the same as long as the product does. */
export class CartEntryView extends AppView<CartEntry> {
  /**
   * Only tells the type. A real field here could be set to undefined after the base constructor
   * has filled it.
   */
  declare options: CartEntryViewOptions;
  declare model: CartEntry;

  private image = new ImageView({ placeholder: NO_PICTURE });
  /**
   * Field initialisers run once super() has returned, so the model and the options are already
   * there to pass on. This list is the short one within the line: it only tells what was taken,
   * and its "open" leads to the dialog where services can be changed.
   */
  private services = new CartEntryServicesView({
    state: this.state,
    model: this.model,
    activeServicesOnly: true,
    editable: false,
    addButton: true,
  });
  private bundle = new CartEntryBundleView({
    state: this.state,
    model: this.model,
    cart: this.options.cart,
  });
  /** It takes longer than all the rest of the line, and waits until that is near the screen. */
  private suggestions?: CartReferencesProductsList;
  /** The pieces that taps have added, or taken off, since the last request. */
  private tappedPieces = 0;
  /** What the requests on their way will make of the quantity. */
  private expectedQuantity?: number;
  /** The last request, until it has ended. */
  private sending?: Promise<boolean>;
  /**
   * 0 means that no timer was set yet, and clearTimeout ignores it.
   */
  private sendTimer = 0;
  private approach?: IntersectionObserver;

  constructor(options: CartEntryViewOptions) {
    super(options);
    const { model } = this;
    const { cart } = options;
    this.addSubView('image', this.image);
    this.addSubView('cartEntryServicesView', this.services);
    this.addSubView('cartEntryBundleView', this.bundle);

    this.listenTo(this.services, 'open', () => CartEntryServicesModalView.showModal({ model }));
    this.listenTo(model, 'change', this.render);
    this.listenTo(model.product, 'change', this.render);
    this.listenTo(model.services, 'update reset', this.render);
    this.listenTo(model.productsReferences, 'update reset', this.render);
    // The discounts decide whether the stepper is locked as well as which promotions are listed.
    this.listenTo(cart.productDiscounts, 'change remove reset', this.render);
    this.listenTo(cart, 'change:crossedOutPriceMessage change:deliveryMode', this.render);
    // Taps that still wait for the timer go out as soon as "pause" is triggered.
    this.listenTo(pubsub, 'pause', this.sendTaps);
  }

  addClass() {
    return 'cart-page-item-wrapper';
  }

  onRender(rendered: boolean) {
    const { model: entry, image, services, bundle, suggestions } = this;
    // Read once, so that the lock and the list of promotions agree within a render.
    const discounts = this.getDiscounts();
    image.setSource(entry.product.getProductImage());
    const line = cartLine({
      entry,
      cart: this.options.cart,
      picture: image.el,
      controls: {
        quantity: this.getQuantity(),
        isLocked: discounts.length > 0,
        onAdd: () => this.onAdd(),
        onSubtract: () => this.onSubtract(),
        onSave: () => this.onAddWishlistClick(),
        onDelete: () => this.onDeleteClick(),
      },
      discounts,
      services: services.el,
      bundle: bundle.hasOffer() ? bundle.el : undefined,
      suggestions: suggestions?.el,
      onOpenProduct: () => this.onGoToProduct(),
      onExplainStock: () => this.onClickProductAvailability(),
      onExplainDelivery: () => this.onDeliveryInfoClick(),
      onExplainPrice: () => this.onInfoAboutPriceCalculationClick(),
    });
    this.renderTemplate(line);
    // What follows belongs to the first render only. The subviews have their elements in place by
    // now and need to be drawn once, and a repeat would set up another observer each time.
    if (rendered) return;
    for (const view of [image, services, bundle]) view.renderNow();
    this.awaitApproach();
  }

  onAdd() {
    this.tapStepper(1);
  }

  onSubtract() {
    this.tapStepper(-1);
  }

  /** Sends at once what otherwise waits for the next tap. Gives whether the server knows it all. */
  async sendTaps() {
    // A call through "pause" can come while the timer still runs, which would have nothing left to
    // send.
    clearTimeout(this.sendTimer);
    const delta = this.tappedPieces;
    // Nothing new to send, also when a plus and a minus have cancelled out. The answer is then
    // that of the request on its way, or true without one.
    if (delta === 0) return this.sending ?? true;
    // Must be read before the taps are cleared. With 3 in the model and 1 tap up this gives 4, and
    // the screen stays at 4 while the request runs. In the other order it would fall back to 3.
    this.expectedQuantity = this.getQuantity();
    this.tappedPieces = 0;
    const sending = this.addQuantityToEntry(delta);
    this.sending = sending;
    const isDone = await sending;
    // Further taps may have been sent during the wait. Only the latest request may clear the
    // expectation, or the end of an earlier one would make the quantity jump back to the model's.
    if (sending === this.sending) {
      this.sending = undefined;
      this.expectedQuantity = undefined;
      // After a failure the model has not changed and triggers nothing, so this render is what
      // takes the screen back to its quantity. Taps made in the meantime are still added to it.
      this.render();
    }
    return isDone;
  }

  /** Gives whether it could be done. */
  addQuantityToEntry(delta: number) {
    const { cart } = this.options;
    // The next tap on the stepper may come just now.
    return changeCart(cart.changeQuantity(this.model, delta), { allowsTaps: true });
  }

  onGoToProduct() {
    const { product } = this.model;
    // A store service has no product page to open from here, so the tap does nothing.
    if (product.isStoreService()) return;
    const { state } = this;
    openProductPage(product, { state, analyticsScreenName: 'cart', analyticsList: 'cart' });
  }

  onDeleteClick() {
    const question = { type: 'delete', isInOffer: this.isInOffer() } as const;
    ConfirmDeleteModal.show(question, (_error, isConfirmed, addToWishlist) => {
      // The wish list is checked first, because moving the product there deletes the line as well.
      if (addToWishlist) this.moveToWishlist();
      else if (isConfirmed) this.deleteEntry();
    });
  }

  onAddWishlistClick() {
    const buttons = { cancel: __('Annulla'), confirm: __('Procedi') };
    const question = { type: 'add-to-wishlist', isInOffer: this.isInOffer(), buttons } as const;
    ConfirmDeleteModal.show(question, (_error, isConfirmed) => {
      if (isConfirmed) this.moveToWishlist();
    });
  }

  /** Takes the product out of the cart, however many of it are there by then. */
  deleteEntry({ fromWishList = false } = {}) {
    const { cart } = this.options;
    changeCart(cart.changeQuantity(this.model, -Infinity), {
      isQuiet: fromWishList,
    });
  }

  onClickProductAvailability() {
    explainStock(this.model.product);
  }

  onDeliveryInfoClick() {
    openDeliveryInformation(this.state!, 'PDPCART');
  }

  onInfoAboutPriceCalculationClick() {
    openPriceInformation(this.state!, 'cart');
  }

  onDestroy() {
    super.onDestroy();
    // The timer and the observer would otherwise outlive the view and call its methods afterwards.
    clearTimeout(this.sendTimer);
    this.approach?.disconnect();
  }

  /** With what the shopper has tapped, whether or not the server knows it. */
  private getQuantity() {
    // With 3 in the model and 2 taps up this is 5. Once those are sent, the expectation is 5 and
    // the taps are 0, which is 5 again. An expected 0 counts too, hence ?? and not ||.
    return (this.expectedQuantity ?? this.model.get('quantity')) + this.tappedPieces;
  }

  /** The promotions that have fired for this line. */
  private getDiscounts() {
    const entryNumber = this.model.get('entryNumber');
    return this.options.cart.productDiscounts.getActiveForEntryNumber(entryNumber!);
  }

  private isInOffer() {
    // Goes into the question of the dialogs only. The lock of the stepper depends on getDiscounts
    // instead.
    const { productDiscounts } = this.options.cart;
    return productDiscounts.joinsEntryNumber(this.model.get('entryNumber')!);
  }

  private tapStepper(step: 1 | -1) {
    // Taps not yet sent count here. From a quantity of 1, the first quick minus gives 0, and the
    // second would give -1 and is dropped.
    if (this.getDiscounts().length > 0 || this.getQuantity() + step < 0) return;
    this.tappedPieces += step;
    this.render();
    // Each tap starts the pause anew, so three taps 400 ms apart leave as one request, 500 ms
    // after the last.
    clearTimeout(this.sendTimer);
    this.sendTimer = window.setTimeout(() => this.sendTaps(), TAP_PAUSE);
  }

  private moveToWishlist() {
    // The line is deleted in the callback, so the product stays in the cart until saveToWishlist
    // calls back.
    saveToWishlist(this.model.product, () => this.deleteEntry({ fromWishList: true }));
  }

  private awaitApproach() {
    // The margin widens the scrolling area by its own height above and below, so in a scroller 800
    // px high a line counts as near from 800 px away. If there is no such ancestor, closest gives
    // null and the viewport is used.
    this.approach = new IntersectionObserver(
      ([line]) => {
        // An observer also reports once right after it starts, even for a line that is far away.
        if (line!.isIntersecting) this.addSuggestions();
      },
      { root: this.el.closest('.overflow-scroll'), rootMargin: '100% 0%' },
    );
    this.approach.observe(this.el);
  }

  private addSuggestions() {
    // Stops watching first, so the suggestions are created once.
    this.approach?.disconnect();
    const { state, model } = this;
    const collection = model.productsReferences;
    this.suggestions = new CartReferencesProductsList({ state, collection });
    this.addSubView('cartReferencesProductsList', this.suggestions.render());
    // No model has changed, so the line must be drawn again by hand to take in the new element.
    this.render();
  }
}
