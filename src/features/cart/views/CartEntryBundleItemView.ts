/*
 * Shows one product that a cart line offers at a special price, and adds a piece of it on a tap.
 * CartEntryBundleView passes the record through show, which must run before any render because
 * onRender reads what it sets. After adding, the view compares how many pieces each line had
 * before and after, and tells the shopper where the product went unless it was this line.
 */
import { html } from 'lit-html';
import { __, AppView, type BaseViewOptions, context, ImageView, pubsub } from '#framework';
import { NO_PICTURE } from '#shell';
import { Product } from '../../catalogue/models/Product';
import type { Cart } from '../models/Cart';
import type { BundleChoiceRecord, CartEntry } from '../models/CartEntries';
import { changeCart } from '../models/changeCart';
import { writeAmount } from './writeAmount';

interface CartEntryBundleItemViewOptions extends BaseViewOptions<CartEntry> {
  /** The line that offers it. */
  model: CartEntry;
  cart: Cart;
}

interface BundleChoice {
  record: BundleChoiceRecord;
  picture: HTMLElement;
  isSoldOut: boolean;
  onAdd(): void;
}

const bundleChoice = ({ record, picture, isSoldOut, onAdd }: BundleChoice) => html`
  ${picture}
  <div class="texts">
    <p class="name">${record.title}</p>
    <p>${price(record)}</p>
    <p class="out-of-stock" ?hidden=${!isSoldOut}>${record.bundleOutOfStockLabel}</p>
  </div>
  <button
    class="tool-button add"
    aria-label=${`${__('Aggiungi')} ${record.title}`}
    ?hidden=${isSoldOut}
    @click=${onAdd}
  ><i class="icon-plus"></i></button>`;

/** What costs nothing in the bundle shows what it is worth. */
const price = (record: BundleChoiceRecord) => {
  const { bundleBeforeChoicePrice, bundleBeforeChoiceLabel: label } = record;
  // A missing price becomes NaN, which isn't above 0, so it is treated like a price of 0: the
  // label and the original price are shown. A value of 2.5 shows the label with its formatted
  // price.
  if (Number(bundleBeforeChoicePrice?.value) > 0) {
    return html`<b>${label} ${bundleBeforeChoicePrice!.formattedValue}</b>`;
  }
  return html`
    <b>${label}</b><br>
    ${record.originalPriceLabel} ${writeAmount(record.originalPrice)}`;
};

/** Something that the shopper can add to a line at a special price. */
export class CartEntryBundleItemView extends AppView<CartEntry> {
  declare options: CartEntryBundleItemViewOptions;
  declare model: CartEntry;

  private record!: BundleChoiceRecord;
  private product!: Product;
  private image = new ImageView({ placeholder: NO_PICTURE, size: 'contain' });

  constructor(options: CartEntryBundleItemViewOptions) {
    super(options);
    this.addSubView('image', this.image.render());
    // The method is given by name, so renaming it means changing this string too.
    this.debounce('onAddToCartClick');
  }

  addClass() {
    return 'cart-entry-bundle-item';
  }

  show(record: BundleChoiceRecord) {
    this.record = record;
    this.product = new Product(record, { parse: true });
    this.image.setSource(this.product.getProductImage());
    return this.render();
  }

  onRender() {
    const { el, record, product, image } = this;
    // Only this one status hides the button; an unknown stock still lets the shopper add the
    // product.
    const isSoldOut = product.stock() === 'outOfStock';
    el.classList.toggle('sold-out', isSoldOut);
    const choice = bundleChoice({
      record,
      picture: image.el,
      isSoldOut,
      onAdd: () => this.onAddToCartClick(),
    });
    this.renderTemplate(choice);
  }

  /**
   * The server chooses the line that takes it. This one would show that; of another one, the shopper
   * reads its name.
   */
  async onAddToCartClick() {
    // Kept in local variables because the cart's change can draw the line again during the wait,
    // and show would then replace this.product.
    const { product, model } = this;
    const { cart } = this.options;
    const screenName = product.toAnalyticsUrl();
    // Has to be counted before cart.add is called, or there would be nothing to compare with.
    const before = cart.entries.countChosen(product);
    const isAdded = await changeCart(cart.add(product, 1, { screenName }), {
      isQuiet: true,
    });
    if (!isAdded) return;
    context.vibrate();
    const after = cart.entries.countChosen(product);
    // The taker is the first line whose count has grown. With line A at 1 before and after, and
    // line B going from no entry to 1, A fails (1 > 1) and B is found (1 > 0).
    const taker = cart.entries.find(line => after.get(line)! > (before.get(line) ?? 0));
    if (taker === model) return;
    const title = taker?.product.get('title');
    // If no line has grown, or the taker has no title, the product itself is sent as the notice.
    pubsub.trigger('notify', title ? __('Prodotto aggiunto insieme a %s', title) : product);
  }
}
