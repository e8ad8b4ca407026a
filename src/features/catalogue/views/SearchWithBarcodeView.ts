/*
 * Offers a button that opens the barcode scanner, and passes a code that was read on as an event.
 * The button gives way while products are being compared, which it learns from the collection that
 * the app shares.
 */
import { html } from 'lit-html';
import { __, AppView, type BaseViewOptions, context } from '#framework';
import { platform } from '#platform';
import { BarcodeScannerModal } from '#shell';
import './SearchWithBarcodeView.css';

interface SearchWithBarcodeViewOptions extends BaseViewOptions {
  /** Called when the scanner opens. */
  resetStatus?(): void;
}

/** Finds a product by the barcode on its package. Triggers "filter" with the code. */
export class SearchWithBarcodeView extends AppView {
  declare options: SearchWithBarcodeViewOptions;

  private comparedProducts = context.collections.comparedProducts;

  constructor(options?: SearchWithBarcodeViewOptions) {
    super(options);
    this.listenTo(this.comparedProducts, 'update reset', this.handleRerender);
    this.debounce('onClick');
  }

  addClass() {
    return 'search-with-barcode';
  }

  onRender() {
    const button = html`
      <button class="scan-barcode-container" @click=${() => this.onClick()}>
        <i class="icon-barcode"></i> ${__('Scansiona per cercare')}
      </button>`;
    this.renderTemplate(button);
    // The comparison may hold products before this view exists, and no event would tell of them,
    // so the class is set after rendering too.
    this.handleRerender();
  }

  /** The bar of the comparison takes its place. */
  handleRerender() {
    this.handleScanVisibile(this.comparedProducts.length > 0);
  }

  handleScanVisibile(isHidden: boolean) {
    this.el.classList.toggle('hide-scan', isHidden);
  }

  onClick() {
    platform.keyboard?.close();
    // The timeout puts this off until the present handler is through, so the scanner has been
    // asked for before the page below changes.
    setTimeout(() => this.options.resetStatus?.());
    BarcodeScannerModal.showModal(
      { format: 'EAN_13', buttons: { cancel: __('Annulla') } },
      (error, text) => {
        // A failure, or a scan without a text, ends here and no event follows.
        if (!error && text) this.trigger('filter', text);
      },
    );
  }
}
