/*
 * Checks that one title, rendered once by hand, follows three successive lists of banners and
 * shows the price explanation of the newest.
 */
import { expect, test, vi } from 'vitest';
import { Banner } from '../models/HomeBanners';
import { getHomeBanners } from '../models/loadHomeBanners';
import { BannerTitleText } from './BannerTitleText';
import { prepareShop } from './bannerFixture';

prepareShop();

test('"Esplora" tells how the prices of the newest list are calculated', async () => {
  const title = new BannerTitleText({ model: new Banner({ text: 'Esplora' }) });
  title.render();
  for (const priceCalculationLabel of ['Sul prezzo di listino', 'Sul prezzo precedente', '']) {
    const product1 = { code: 'A1', priceCalculationLabel };
    const slider = { mode: 'CATEGORY', column: 'A', row: 1, size: 'ONEXONE', product1 };
    const banners = getHomeBanners();
    banners.reset({ zelCategoryComponents: [slider] } as never, { parse: true } as object);
    // The title listens for this event, so it renders again here. The last list has no label, and
    // then only the title itself may remain.
    banners.trigger('sync');
    await vi.waitFor(() =>
      expect(title.el.textContent!.trim().split(/\s{2,}/)).toEqual(
        ['Esplora', priceCalculationLabel].filter(Boolean),
      ),
    );
  }
});
