/*
 * Shows the holder's promotions as a list under a navigation bar, with a text of its own for an
 * empty list. The page gets the collection from outside and passes it on to the list, so both work
 * on the same promotions.
 */
import { __, PageView, type PageViewOptions } from '#framework';
import { createAreaBar, keepFresh, report } from '#shell';
import type { Promotions } from '../models/Promotions';
import { PromotionsListView } from './PromotionsListView';
import './PromotionsPage.css';

interface PromotionsPageOptions extends PageViewOptions {
  collection: Promotions;
}

/** What the club offers to this holder of its card. */
export class PromotionsPage extends PageView {
  protected barColor = 'C0';
  private list: PromotionsListView;

  constructor(options: PromotionsPageOptions) {
    super(options);
    this.addSubView('navigationBar', createAreaBar(this, { center: __('Le mie promo') }));
    this.list = new PromotionsListView({
      collection: options.collection,
      emptyText: __('Non hai delle promo attive'),
    });
    this.addSubView('list', this.list);
    // The fetch fills the shared collection; the page itself handles no result.
    keepFresh(this, () => options.collection.fetch({ network: 'promotions' }));
    report('screenView', { screenType: 'wishlist', screenName: 'wishlist' });
  }

  addClass() {
    return 'promotions-page';
  }

  onRender(rendered: boolean) {
    // The list is put in once. Appending it at each drawing would render it again for nothing, as
    // its content comes from the collection.
    if (!rendered) this.el.append(this.list.render().el);
  }
}
