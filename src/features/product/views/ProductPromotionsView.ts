/*
 * Draws one button for each potential promotion of the product that has a title, and announces the
 * tapped one to the rest of the app through pubsub. The list is read from the model at render
 * time, so a change of the product rebuilds it.
 */
import { html } from 'lit-html';
import { pubsub } from '#framework';
import { serverMarkup } from '#shell';
import { PotentialPromotion } from '../../cart/models/PotentialPromotion';
import { ProductSectionView } from './ProductSectionView';
import './ProductPromotionsView.css';

type Promotion = ConstructorParameters<typeof PotentialPromotion>[0];

/** What the shopper could get along with the product. */
export class ProductPromotionsView extends ProductSectionView {
  addClass() {
    return 'product-promotions';
  }

  onRender() {
    // Leaving out untitled promotions is also what makes the non-null assertion on the title hold.
    const promotions = this.model.get('potentialPromotions').filter(({ title }) => title);
    const buttons = promotions.map(
      promotion => html`
        <button @click=${() => this.onClickPromo(promotion)}>
          ${serverMarkup(promotion.title!)}
        </button>`,
    );
    this.renderTemplate(buttons);
  }

  onClickPromo(promotion: Promotion) {
    const categoryId = this.model.getMainCategoryId() ?? 'C0';
    pubsub.trigger('notify', new PotentialPromotion(promotion), { categoryId });
  }
}
