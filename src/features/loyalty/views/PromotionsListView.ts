/*
 * Lists promotions in rows of a fixed height, builds a row view for each, and opens the coupon of
 * the one that is tapped.
 */
import {
  type ListItemViewOptions,
  type ListSelection,
  ListView,
  type ListViewOptions,
} from '#framework';
import { openPromotionModal } from '../controllers/openPromotionModal';
import type { Promotion } from '../models/Promotions';
import { PromotionsListItemView } from './PromotionsListItemView';

/** The promotions one below the other; a tapped one opens as a coupon. */
export class PromotionsListView extends ListView<Promotion> {
  constructor(options: Partial<ListViewOptions<Promotion>>) {
    // The caller's options come last, so they can replace the row class and the height.
    super({ itemClass: 'promotion-row', itemHeight: 122, ...options });
  }

  getListItemViewAtIndexWithOptions(_index: number, options: ListItemViewOptions<Promotion>) {
    return new PromotionsListItemView(options);
  }

  onSelectItem({ view }: ListSelection<Promotion>, done: () => void) {
    openPromotionModal(view.model!);
    // The selection is reported as done 300 ms after the coupon was asked for, not at once.
    setTimeout(done, 300);
  }
}
