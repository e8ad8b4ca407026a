/*
 * Lists the promotions of a cart, each with a title and a message. The message is shown as plain
 * text or, if it contains an element of the class special-promo, taken apart into a headline and
 * product boxes. The view draws again when the collection changes, loses a promotion or is reset.
 * The buttons of the products outlive these draws as sub views, found again by product code.
 */
import { html, nothing, type TemplateResult } from 'lit-html';
import { repeat } from 'lit-html/directives/repeat.js';
import { ButtonCartView } from '#buttons';
import { __, AppView, type BaseViewOptions } from '#framework';
import { getStaticAddress, richText, toPlainText } from '#shell';
import { Product } from '../../catalogue/models/Product';
import type { CartDiscount, CartDiscounts } from '../models/CartDiscounts';
import './CartDiscountsView.css';

interface CartDiscountsViewOptions extends BaseViewOptions {
  collection: CartDiscounts;
}

interface PromotionRow {
  promotion: CartDiscount;
  /** What it has done, or what it asks for. */
  message: TemplateResult;
}

const promotionsSection = (rows: PromotionRow[]) => html`
  <h2>${__('Promozioni')}</h2>
  <ul>
    ${repeat(
      rows,
      ({ promotion }) => promotion.id,
      ({ promotion, message }) => html`
        <li class=${promotion.get('applied') ? 'applied' : ''}>
          <i class=${promotion.get('applied') ? 'icon-check' : 'icon-tag'}></i>
          <div>
            <h3>${promotion.get('title')}</h3>
            ${message}
          </div>
        </li>`,
    )}
  </ul>`;

interface SuggestedProduct {
  /** Markup. */
  text: string;
  picture?: string;
  button: HTMLElement;
}

const suggestedProduct = ({ text, picture, button }: SuggestedProduct) => html`
  <div class="suggested-product">
    ${picture ? html`<img src=${picture} alt="" loading="lazy">` : nothing}
    <p>${richText(text)}</p>
    ${button}
  </div>`;

/** The promotions of the whole cart: those that have fired, and what the others still ask for. */
export class CartDiscountsView extends AppView {
  declare collection: CartDiscounts;

  constructor(options: CartDiscountsViewOptions) {
    super(options);
    this.listenTo(this.collection, 'change remove reset', this.render);
  }

  addClass() {
    return 'cart-discounts';
  }

  onRender() {
    // A promotion needs a title, and one whose message is exactly the empty string is left out. If
    // none remains, the whole element is hidden.
    const promotions = this.collection.filter(
      promotion => Boolean(promotion.get('title')) && promotion.get('fireMessage') !== '',
    );
    this.el.hidden = promotions.length === 0;
    const rows = promotions.map(promotion => ({
      promotion,
      message: this.sanitizeDescription(promotion),
    }));
    this.renderTemplate(promotionsSection(rows));
  }

  /** A message is a plain text, or it names products that can be added at once. */
  sanitizeDescription(promotion: CartDiscount) {
    const message = promotion.get('fireMessage');
    // Nothing of it loads or runs in there.
    const content = new DOMParser().parseFromString(message, 'text/html');
    // The parsed copy decides which form the message takes, but the plain text is made from the
    // original string.
    if (!content.querySelector('.special-promo')) return html`<p>${toPlainText(message)}</p>`;

    // Without a promo-title element the whole message becomes the headline.
    const headline = content.querySelector('.promo-title')?.innerHTML ?? message;
    const boxes = content.querySelectorAll('.promo-product .promo-product-box');
    return html`
      <div class="headline">${richText(headline, '<h1>')}</div>
      ${[...boxes].map(box => this.renderProduct(box))}`;
  }

  /**
   * Order matters here: the links give the code and the button's label, and are then removed so
   * that their words don't appear again in the text. A label with "Caffè" and a link "Aggiungi"
   * whose data-sku is 12 becomes the text "Caffè" beside a button "Aggiungi" for product 12.
   */
  private renderProduct(box: Element) {
    const links = [...box.querySelectorAll<HTMLElement>('label a')];
    const sku = links[0]?.dataset.sku;
    // The code is taken from the first link. A box without one is left out, since there would be
    // nothing to add.
    if (!sku) return nothing;
    const label = links.map(link => link.textContent.trim()).join(' ');
    for (const link of links) link.remove();
    // Reads the attribute as written, not the resolved address, so that a relative path can still
    // be told from one starting with http. The relative one goes through getStaticAddress, the
    // other is used unchanged.
    const source = box.querySelector('img')?.getAttribute('src');
    return suggestedProduct({
      text: box.querySelector('label')!.innerHTML,
      picture: source && !/^http/i.test(source) ? getStaticAddress(source) : (source ?? undefined),
      button: this.getButton(sku, label).el,
    });
  }

  /** One for each product, however often the promotions are drawn. */
  private getButton(sku: string, label: string) {
    const name = `button-add-${sku}`;
    const known = this.getSubView<ButtonCartView>(name);
    // A known button comes back as it is, so the label counts only in the first call for a
    // product.
    if (known) return known;
    const model = new Product({ code: sku });
    const button = new ButtonCartView({ model, type: 'big', label, analyticsScreenName: 'cart' });
    this.addSubView(name, button);
    return button.render();
  }
}
