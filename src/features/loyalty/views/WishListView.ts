import { type ListItemViewOptions, ListView, type ListViewOptions } from '#framework';
import { report } from '#shell';
import type { WishedProduct } from '../../../shell/analytics';
import type { WishListItem } from '../models/WishList';
import type { StickersBottomSheetView } from './StickersBottomSheetView';
import type { TextAreaBottomSheet } from './TextAreaBottomSheet';
import { WishListItemView } from './WishListItemView';

export interface WishListViewOptions extends ListViewOptions<WishListItem> {
  stickerBottomSheetRef: StickersBottomSheetView;
  labelBottomSheetRef: TextAreaBottomSheet;
  noteBottomSheetRef: TextAreaBottomSheet;
  /** The codes of the products that the shopper has marked. */
  selectedCodes: Set<string>;
}

/** How long the list rests before it reports what it has shown, in ms. */
const REPORT_PAUSE = 250;

/** What the shopper would like to have. Each row changes its own entry. */
export class WishListView extends ListView<WishListItem> {
  declare options: WishListViewOptions;

  private reportedCodes = new Set<string>();
  private waiting: WishedProduct[] = [];
  private reportTimer = 0;

  constructor(options: Partial<WishListViewOptions>) {
    super({ itemClass: 'wish-list-item', itemHeight: 394, ...options } as WishListViewOptions);
  }

  addClass() {
    return 'wish-list';
  }

  getListItemViewAtIndexWithOptions(_index: number, options: ListItemViewOptions<WishListItem>) {
    return new WishListItemView(options);
  }

  /** Reports each entry once, and those of a moment together. */
  noteImpression(entry: WishListItem) {
    const code = entry.get('productCode');
    if (this.reportedCodes.has(code)) return;
    this.reportedCodes.add(code);
    this.waiting.push(entry.toAnalytics());
    clearTimeout(this.reportTimer);
    this.reportTimer = window.setTimeout(() => {
      report('wishlitProducts', { wishlit: { products: this.waiting } });
      this.waiting = [];
    }, REPORT_PAUSE);
  }

  /** Draws and reports all entries again. */
  startAnew() {
    this.reportedCodes.clear();
    this.refresh();
  }
}
