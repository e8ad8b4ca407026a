/*
 * Draws the folding section of a cart line that has a bundle: a header with the message of a
 * promotion and, when open, the products chosen or else those on offer. It draws again when the
 * line changes, or when a product discount of the cart changes or goes. The views of the items are
 * created when first needed, kept under a name and given a fresh record at each open draw.
 */
import { html, nothing } from 'lit-html';
import { AppView, type BaseView, type BaseViewOptions } from '#framework';
import { getStaticAddress, richText } from '#shell';
import type { Cart } from '../models/Cart';
import type { BundleEntryRecord, CartEntry } from '../models/CartEntries';
import { CartEntryBundleItemSelectedView } from './CartEntryBundleItemSelectedView';
import { CartEntryBundleItemView } from './CartEntryBundleItemView';
import { writePieces } from './writePieces';
import './CartEntryBundleView.css';

interface CartEntryBundleViewOptions extends BaseViewOptions<CartEntry> {
  model: CartEntry;
  cart: Cart;
}

interface BundleSection {
  picture?: string;
  /** Markup. */
  message: string;
  chosen: BundleEntryRecord[];
  isOpen: boolean;
  items: HTMLElement[];
  onToggle(): void;
}

const bundleSection = ({
  picture,
  message,
  chosen,
  isOpen,
  items,
  onToggle,
}: BundleSection) => html`
  <button class="header" aria-expanded=${isOpen} @click=${onToggle}>
    ${picture ? html`<img src=${getStaticAddress(picture)} alt="">` : nothing}
    <span class=${chosen.length > 0 ? 'message' : 'message offer'}>
      ${richText(message)}
    </span>
    ${
      chosen.length > 0 && !isOpen
        ? html`
            <span class="added-prices">
              <i class="icon-tag"></i> ${chosen.map(item => html`<b>${writePrice(item)}</b>`)}
            </span>`
        : nothing
    }
    <i class="icon-arrow-down"></i>
  </button>
  <div class="items" ?hidden=${!isOpen}>${items}</div>`;

/**
 * A price of 0 or none gives the label for free products; any other value gives the formatted
 * price. Both are written for the quantity of the entry.
 */
function writePrice({ freeProductLabel, product, quantity }: BundleEntryRecord) {
  const price = product.bundleAfterChoicePrice;
  return writePieces(price?.value ? price.formattedValue : freeProductLabel, quantity);
}

/** What a line offers at a special price, or what the shopper has chosen of it. */
export class CartEntryBundleView extends AppView<CartEntry> {
  declare options: CartEntryBundleViewOptions;
  declare model: CartEntry;

  /**
   * Held by the view and not by the line, so a redraw after a change of the cart leaves the
   * section as the shopper set it.
   */
  private isOpen = false;

  constructor(options: CartEntryBundleViewOptions) {
    super(options);
    this.listenTo(this.model, 'change', this.render);
    this.listenTo(options.cart.productDiscounts, 'change remove', this.render);
  }

  addClass() {
    return 'cart-entry-bundle';
  }

  hasOffer() {
    return this.getChoices().length + this.getChosen().length > 0;
  }

  onRender() {
    if (!this.hasOffer()) return;
    const chosen = this.getChosen();
    const promotions = this.getPromotions();
    // The last match wins. With something chosen, it must be applied and have a message; with
    // nothing chosen, it must lack one of the two. Given an applied "Fatto" and an unapplied
    // "Scegli", a line with a chosen product reads "Fatto" and one without reads "Scegli". No
    // match leaves the message empty.
    const message = promotions.findLast(promotion => {
      const { applied, fireMessage } = promotion.attributes;
      return chosen.length > 0 ? applied && fireMessage : !(applied && fireMessage);
    });
    // The picture comes from the first promotion that has one, which needn't be the one that gives
    // the message. While the section is closed no items are built, and views from an earlier
    // opening stay as they are.
    const section = bundleSection({
      picture: promotions.find(promotion => promotion.has('boxImageUrl'))?.get('boxImageUrl'),
      message: message?.get('fireMessage') ?? '',
      chosen,
      isOpen: this.isOpen,
      items: this.isOpen ? this.showItems().map(({ el }) => el) : [],
      onToggle: () => this.showMoreElements(),
    });
    this.renderTemplate(section);
  }

  showMoreElements() {
    this.isOpen = !this.isOpen;
    this.render();
  }

  private getChoices() {
    // A line without this attribute counts as offering nothing, so callers can use the length and
    // map without a check.
    return this.model.get('bundleProductsChoice') ?? [];
  }

  private getChosen() {
    return this.model.get('accordionEntries') ?? [];
  }

  /** The promotions that use this line. */
  private getPromotions() {
    // Promotions refer to lines by number: one belongs here if any of its consumed entries carries
    // this line's number.
    const entryNumber = this.model.get('entryNumber');
    return this.options.cart.productDiscounts.filter(promotion =>
      promotion.get('consumedEntries').some(entry => entry.orderEntryNumber === entryNumber),
    );
  }

  /** The products stand as long as the line shows them. */
  private showItems() {
    const { cart } = this.options;
    const { state, model } = this;
    const chosen = this.getChosen();
    // Anything chosen replaces the offers. Entries numbered 0 or below are left out of the items
    // but still count as chosen, so a line with nothing but those shows an empty list, not the
    // choices.
    const items =
      chosen.length > 0
        ? chosen
            .filter(({ entryNumber }) => entryNumber > 0)
            .map(record =>
              this.keep(
                `chosen-${record.product.code}`,
                () => new CartEntryBundleItemSelectedView({ state, model, cart }),
              ).show(record),
            )
        : this.getChoices().map(record =>
            this.keep(
              `choice-${record.code}`,
              () => new CartEntryBundleItemView({ state, model, cart }),
            ).show(record),
          );
    // Compares by identity, which works because show hands back the view itself. After the shopper
    // has chosen product 12, the view choice-12 goes and chosen-12 takes over; the prefixes keep
    // the two kinds from being mistaken for each other.
    for (const [name, view] of this.views) {
      if (!items.some(item => item === view)) this.removeSubView(name);
    }
    return items;
  }

  private keep<View extends BaseView>(name: string, create: () => View) {
    // The create function runs only if no view has this name yet, so redraws reuse the existing
    // view and its element.
    const view = this.getSubView<View>(name) ?? create();
    this.addSubView(name, view);
    return view;
  }
}
