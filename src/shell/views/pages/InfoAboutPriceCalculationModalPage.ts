import { __, context } from '#framework';
import { TextBlock } from '../../models/TextBlock';
import { InformationPage, type InformationPageOptions } from './InformationPage';

/** These callers have a light bar, on which white texts could not be read. */
const originsWithLightBar = ['HOME-VOLANTINO', 'HOME-TIMELINE', 'HOME-ESPLORA', 'COMPARE-PAGE'];

/** Explains how crossed-out prices are calculated. */
export class InfoAboutPriceCalculationModalPage extends InformationPage {
  constructor(options: InformationPageOptions) {
    super(options, __('Calcolo dei prezzi'));
    const hasLightBar = originsWithLightBar.includes(options.origin);
    for (const side of [this.bar.left, this.bar.center, this.bar.right]) {
      side.classList.toggle('force-dark-color', hasLightBar);
    }
    this.el.classList.toggle('in-compare-modal-content', options.origin === 'COMPARE-PAGE');
  }

  addClass() {
    return 'info-about-price-calculation-modal-page';
  }

  /** The last text that came with a product list is the second choice. */
  protected loadText(callback: (text?: string) => void) {
    new TextBlock().getPopUpPageContent({ endpoint: 'priorPriceCalculation' }, text =>
      callback(text || context.settings.get('app:plpModalContent')),
    );
  }
}
