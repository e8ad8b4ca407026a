/*
 * Shows the stock status of a product, its promotion with the end date, and the messages meant for
 * its page. Each message is server markup that passes through readMessage, which cleans it and
 * turns a question mark icon into a working button. A tap on that button sends the explanation
 * found in the same message out as a notification.
 */
import { html, nothing } from 'lit-html';
import { PotentialPromotion } from '../../cart/models/PotentialPromotion';
import { describeStock, explainStock } from '../../catalogue';
import { __, pubsub } from '../../framework';
import { cleanHtml, serverMarkup } from '../../shell';
import { ProductSectionView } from './ProductSectionView';
import './ProductOfferView.css';

const offer = (view: ProductOfferView) => {
  const { promotionTitle, viewEndPromo, promotionEndDateDisplay } = view.model.attributes;
  // Empty messages are dropped, so they leave no blank paragraphs.
  const messages = view.model.get('messageOnPDP').filter(Boolean);
  return html`
    ${stock(view)}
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
        <p class="message">${serverMarkup(message, markup => view.readMessage(markup))}</p>`,
    )}`;
};

const stock = ({ model }: ProductOfferView) => {
  const status = model.stock();
  // Without a status there is nothing to describe, so the button is left out altogether.
  if (!status) return nothing;
  const isInStock = model.isInStock();
  const text = describeStock(model);
  const description = `desc_${status}`;
  // A translation equal to its own key is taken as missing. The label then holds only the stock
  // text, and the raw "desc_" key is never read aloud.
  const isDescribed = __(description) !== description;
  return html`
    <button
      class="stock ${isInStock ? '' : 'no-stock'}"
      aria-label=${isDescribed ? `${text}, ${__(description)}` : text}
      ?disabled=${!isInStock}
      @click=${() => explainStock(model)}
    >${text}</button>`;
};

/** Whether the product can be had, and what speaks for buying it now. */
export class ProductOfferView extends ProductSectionView {
  addClass() {
    return 'product-offer';
  }

  onRender() {
    this.renderTemplate(offer(this));
  }

  /** A message may hold a question mark, and the explanation that a tap on it shows. */
  async readMessage(markup: string) {
    // The changes below work on the cleaned content, so the click handler is attached after
    // cleaning.
    const content = await cleanHtml(markup);
    const tooltip = content.querySelector('.tooltip_templates');
    // The explanation leaves the message so that it doesn't stand in the running text; the
    // detached element can still be read on the next line.
    tooltip?.remove();
    const explanation = tooltip?.innerHTML;
    // A message without the icon stays as it is, even if it held an explanation.
    content.querySelector('.icon-blue-question')?.replaceWith(this.createHelpButton(explanation));
    return content;
  }

  private createHelpButton(explanation?: string) {
    const button = document.createElement('button');
    button.className = 'icon-question';
    button.ariaLabel = __('Maggiori informazioni');
    button.onclick = () => this.onShowPromoMessageOnPdp(explanation);
    return button;
  }

  onShowPromoMessageOnPdp(description?: string) {
    // A question mark without an explanation still becomes a button, but a tap on it does nothing.
    if (!description) return;
    // A product without a main category uses 'C0'.
    const categoryId = this.model.getMainCategoryId() ?? 'C0';
    pubsub.trigger('notify', new PotentialPromotion({ description }), { categoryId });
  }
}
