import { html, nothing } from 'lit-html';
import { AppView, type BaseViewOptions } from '#framework';
import { openPriceInformation, richText } from '#shell';
import type { Banner } from '../models/Banner';
import { getHomeBanners } from '../models/loadHomeBanners';
import { priceExplanation } from './priceExplanation';
import './BannerTitleText.css';

/** The title of a section of the home page. */
export class BannerTitleText extends AppView<Banner> {
  constructor(options: BaseViewOptions<Banner>) {
    super(options);
    // A title stays when the products below it are others.
    this.listenTo(getHomeBanners(), 'sync', this.render);
    this.debounce('onExplain');
  }

  addClass() {
    return 'banner banner-title-text';
  }

  onRender() {
    const title = this.model.get('text');
    const label = title === 'Esplora' && this.findPriceLabel();
    const content = html`
      <h1>${richText(title)}</h1>
      ${label ? priceExplanation(label, () => this.onExplain()) : nothing}`;
    this.renderTemplate(content);
  }

  onExplain() {
    openPriceInformation(this.state!, 'HOME-ESPLORA');
  }

  /** The first products of the page speak for all. */
  private findPriceLabel() {
    const list = this.model.collection ?? getHomeBanners(); // of a title that stays, the next list
    const slider = (list.models as Banner[]).find(
      ({ attributes: { type, product1, product2 } }) =>
        type === 'products_slider' && (product1 || product2),
    );
    const { product1, product2 } = slider?.attributes ?? {};
    return product1?.priceCalculationLabel || product2?.priceCalculationLabel;
  }
}
