/*
 * Shows the stock, the promotion with its end date, and the messages that the server sends as
 * markup. Markup takes an asynchronous path: `readMessage` has it cleaned, takes the hidden
 * explanation out and puts a working button in place of the question mark. A tap on that button
 * brings the explanation back to the view, which sends it out as a notice.
 */
import { html, nothing } from 'lit-html';
import { __, pubsub } from '#framework';
import { cleanHtml, serverMarkup } from '#shell';
import { PotentialPromotion } from '../../cart/models/PotentialPromotion';
import { describeStock, explainStock } from '../../catalogue';
import type { Product } from '../../catalogue/models/Product';
import { ProductSectionView } from './ProductSectionView';
import './ProductOfferView.css';

type OnExplain = (explanation?: string) => void;

const offer = (product: Product, onExplain: OnExplain) => {
  const { promotionTitle, viewEndPromo, promotionEndDateDisplay } = product.attributes;
  // Empty entries would otherwise leave empty paragraphs.
  const messages = product.get('messageOnPDP').filter(Boolean);
  return html`
    ${stock(product)}
    ${
      promotionTitle
        ? html`<p class="promotion"><i class="nvt-icon-zelheart"></i> ${promotionTitle}</p>`
        : nothing
    }
    ${
      viewEndPromo && promotionEndDateDisplay
        ? html`<p class="promotion-end">${__('fino al')} ${promotionEndDateDisplay}</p>`
        : nothing
    }
    ${messages.map(
      message => html`
        <p class="message">${serverMarkup(message, markup => readMessage(markup, onExplain))}</p>`,
    )}`;
};

/**
 * Without a status there is no button at all. A product out of stock keeps its button, but
 * disabled, so the text can be read and not tapped.
 */
const stock = (product: Product) => {
  const status = product.stock();
  if (!status) return nothing;
  const isInStock = product.isInStock();
  const text = describeStock(product);
  const description = `desc_${status}`;
  // A text that comes back from `__` unchanged counts as untranslated. The status 'inStock' asks
  // for 'desc_inStock'; if that same key returns, the label keeps to the plain stock text.
  const isDescribed = __(description) !== description;
  return html`
    <button
      class="stock ${isInStock ? '' : 'no-stock'}"
      aria-label=${isDescribed ? `${text}, ${__(description)}` : text}
      ?disabled=${!isInStock}
      @click=${() => explainStock(product)}
    >${text}</button>`;
};

/** A message may hold a question mark, and the explanation that a tap on it shows. */
async function readMessage(markup: string, onExplain: OnExplain) {
  const content = await cleanHtml(markup);
  const tooltip = content.querySelector('.tooltip_templates');
  // Taken out so that the explanation does not stand in the message itself. The detached element
  // can still be read on the next line.
  tooltip?.remove();
  const explanation = tooltip?.innerHTML;
  const question = content.querySelector('.icon-blue-question');
  // Put in after the cleaning, so the button and its handler do not pass through it.
  question?.replaceWith(createHelpButton(() => onExplain(explanation)));
  return content;
}

function createHelpButton(onTap: () => void) {
  const button = document.createElement('button');
  button.className = 'icon-question';
  button.ariaLabel = __('Maggiori informazioni');
  button.onclick = onTap;
  return button;
}

/** Whether the product can be had, and what speaks for buying it now. */
export class ProductOfferView extends ProductSectionView {
  addClass() {
    return 'product-offer';
  }

  onRender() {
    this.renderTemplate(offer(this.model, text => this.onShowPromoMessageOnPdp(text)));
  }

  onShowPromoMessageOnPdp(description?: string) {
    // A question mark without an explanation still becomes a button, and its tap ends here.
    if (!description) return;
    const categoryId = this.model.getMainCategoryId() ?? 'C0';
    pubsub.trigger('notify', new PotentialPromotion({ description }), { categoryId });
  }
}
