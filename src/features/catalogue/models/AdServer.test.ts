/*
 * Checks the ad server model by answering its held requests by hand: sponsored records become
 * hits, failures become an empty list or an ERROR report, and consent follows the consents on the
 * context. Requests go out within the call itself, so each test can take its request right after
 * it.
 */
import { expect, test, vi } from 'vitest';
import { context } from '#framework';
import { holdRequests } from '../../../framework/requestsFixture';
import { AdServer } from './AdServer';

const requests = holdRequests();

test('a sponsored product takes the form of a hit', async () => {
  const products = new AdServer().requestAds({ searchTerm: 'tv' });
  requests.shift()!.answer({
    products: [
      {
        code: 'A1',
        productAdsId: '7',
        picture: { url: '/tv.jpg' },
        price: { value: 549.9 },
        priorPriceLabel: 'Prezzo precedente',
        priorPrice: { formattedValue: '€ 649,00' },
        energyIconImages: [],
      },
    ],
  });
  // The label and the amount are joined without the euro sign, the empty icon list gives
  // undefined, and a missing promotion title gives false.
  expect(await products).toEqual([
    expect.objectContaining({
      code: 'A1',
      sponsored: true,
      productAdsId: '7',
      imageUrl: '/tv.jpg',
      energyIcon: undefined,
      hasPromotion: false,
      originalPrice: 549.9,
      priorPrice: 'Prezzo precedente 649,00',
      suggestedPrice: '',
    }),
  ]);
});

// The model already holds a product, so falling back on its own attributes would show here.
test('without the ad server there are none, whatever it answered before', async () => {
  const server = new AdServer({ products: [{ code: 'A1', title: 'TV', url: '' }] });
  const products = server.requestAds({ searchTerm: 'tv' });
  requests.shift()!.answer({}, 500);
  expect(await products).toEqual([]);
});

test('an order is reported, and whoever asks hears how that ended', () => {
  const callback = vi.fn();
  for (const status of [200, 500]) {
    new AdServer().sendOrderInfo({}, { orderCode: '00012' }, callback);
    const request = requests.shift()!;
    expect([request.method, request.url]).toEqual([
      'POST',
      expect.stringMatching('/adServer/sendOrderInfo'),
    ]);
    request.answer({}, status);
  }
  expect(callback.mock.calls.map(([{ status }]) => status)).toEqual(['OK', 'ERROR']);
});

// Being listed is not enough: -1 under C0004 counts as a refusal, just like no consents.
test.each([
  [undefined, false],
  [{ C0004: -1 }, false],
  [{ C0004: 1 }, true],
])('orders are reported with the consents %j: %s', (consents, expected) => {
  context.onetrustConsents = consents!;
  expect(new AdServer().isConsentGranted()).toBe(expected);
});
