import { __, type PageView, RetryView } from '#framework';
import type { Order } from '../models/Order';
import { readOrder } from './openOrderPage';

/** Lets the shopper read an order again for a page that could not be filled: its sub-view "retry". */
export function offerRetry(page: PageView<Order>, options?: Parameters<typeof readOrder>[1]) {
  const retry = new RetryView({
    text: __("Non siamo riusciti a leggere l'ordine."),
    retry: async () => {
      await readOrder(page.model, options);
      if (retry === page.getSubView('retry')) page.removeSubView('retry');
      page.render();
    },
  });
  page.replaceSubView('retry', retry.render());
  page.render();
}
