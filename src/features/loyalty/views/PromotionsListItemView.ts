/*
 * Draws one promotion as a row with its picture, title, product, place of use and a badge for the
 * discount. The badge and the place are chosen by the promotion's own checks, and the colour goes
 * to the style sheet as a custom property. The coupon modal uses the same row as its header and
 * showColor for its own frame.
 */
import { html, nothing } from 'lit-html';
import { __, ImageView, ListItemView, type ListItemViewOptions, money } from '#framework';
import { NO_PICTURE } from '#shell';
import type { Promotion } from '../models/Promotions';
import './PromotionsListItemView.css';

interface PromotionRow {
  promotion: Promotion;
  picture: HTMLElement;
}

const promotionRow = ({ promotion, picture }: PromotionRow) => {
  const { titolo, nome_prodotto } = promotion.attributes;
  const place = getPlace(promotion);
  return html`
    <article>
      ${picture}
      <div class="text">
        <h3><button>${titolo}</button></h3>
        <p>${nome_prodotto}</p>
        ${place ? html`<small>${place}</small>` : nothing}
      </div>
      ${badge(promotion)}
    </article>`;
};

const badge = (promotion: Promotion) => {
  // The two values mean different things by kind. In euro both are amounts, so 10 and "100" become
  // € 10,00 and € 100,00. For points only the first is written. Whatever is neither ends up as the
  // last badge, with both values as they came.
  const { sconto_1: first = '', sconto_2: second = '' } = promotion.attributes;
  if (promotion.isDiscountEuro()) {
    return html`<div class="badge euro"><b>${writeAmount(first)}</b><hr><b>${writeAmount(second)}</b></div>`;
  }
  if (promotion.isDiscountPoint()) {
    return html`<div class="badge points"><b>${first}</b> ${__('Punti')}</div>`;
  }
  return html`<div class="badge percentage"><b>${first}</b> ${second}</div>`;
};

function getPlace(promotion: Promotion) {
  if (promotion.isBarcode()) return __('Promo valida in negozio');
  return promotion.isCoupon() ? __('Promo valida online') : undefined;
}

/** What is no amount is shown as it came. */
function writeAmount(value: string | number) {
  // Empty text has to be caught first, because Number turns it into 0 and it would read as € 0,00.
  // A word such as "mai" gives NaN and stays a word.
  return value === '' || Number.isNaN(Number(value)) ? value : money(Number(value));
}

/** A promotion in its own colour. */
export class PromotionsListItemView extends ListItemView<Promotion> {
  declare model: Promotion;

  /**
   * One picture view serves the row for its whole life, and each drawing puts the same element
   * back.
   */
  private picture = new ImageView({
    placeholder: NO_PICTURE,
    size: 'cover',
    position: 'top-left',
    viewport: { width: 77, height: 120 },
  });

  constructor(options: ListItemViewOptions<Promotion>) {
    super(options);
    this.addSubView('picture', this.picture);
  }

  addClass() {
    return 'promotion-row';
  }

  onRender(rendered: boolean) {
    const { model, picture } = this;
    showColor(this.el, model);
    this.renderTemplate(promotionRow({ promotion: model, picture: picture.el }));
    // An empty address is passed on as no source at all.
    picture.setSource(model.get('img') || undefined);
    if (!rendered) picture.render();
  }
}

/** It comes from outside: whatever is no colour changes nothing. */
export function showColor({ style }: HTMLElement, promotion: Promotion) {
  // A null value removes the property, so the colour of the style sheet applies again. "red;}"
  // fails the check and ends up there, while "rgb(0, 97, 175)" is set.
  const color = promotion.get('colore');
  style.setProperty('--promotion-color', CSS.supports('color', color) ? color : null);
}
