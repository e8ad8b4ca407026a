/*
 * Runs the trackers against a fake platform and checks what each of them sends for an event of the
 * app. Calls to the platform's services are recorded in calls, and hits for the measurement worker
 * in posted. Both are emptied before each test, but the trackers, the context and the consents
 * last for the whole run, so a test meets what the one before left there. The usual path is to
 * report an event, wait with settle and then pick the calls by name.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { Cache, type Context, context, env, pubsub, Settings } from '#framework';
import { type AnalyticsTracker, type PushService, recordCalls, recordPlatform } from '#platform';
import { loadConfiguration, report } from '#shell';
import type { AnalyticsEvent, OrderedProduct, TrackedEvent } from '../../../shell/analytics';
import { User } from '../../account/models/User';
import { startTrackers } from './startTrackers';

// The trackers are installed once for the whole run, as in the app.
loadConfiguration();
// Set before the trackers start. Nothing is requested from it, since the worker's postMessage is
// replaced below.
env.MEASUREMENT_PROTOCOL_URL = '/services/analytics/collect';
/**
 * Holds one list per call, with the operation first and its arguments after it, such as
 * "analyticsTracker.send" and the hit. The functions given here supply the answers that the
 * trackers wait for.
 */
const calls = recordPlatform({
  analyticsTracker: recordCalls<AnalyticsTracker>('', { getClientId: async () => 'phone-1' }),
  appAnalytics: recordCalls(''),
  socialEvents: recordCalls(''),
  push: recordCalls<PushService>('', {
    // The editor is an object of its own, so its calls are noted by hand under the name
    // "attribute". It reads calls only when used, by which time the constant has its value.
    getChannelID: async () => 'channel-1',
    editChannelAttributes: () => ({
      setAttribute: (name, value) => void calls.push(['attribute', name, value]),
      apply() {},
    }),
  }),
});
/**
 * Replaced on the prototype, so it also holds for a worker that is created later. No hit reaches a
 * thread, and the tests read the payload from here.
 */
const posted = vi.spyOn(Worker.prototype, 'postMessage').mockImplementation(() => {});
const handleOpenURL = vi.fn();
Object.assign(window, { handleOpenURL });

const user = new User({ uid: 'giulia@example.com', email: 'giulia@example.com', customerId: '7' });
/**
 * What the hits carry as "&uid" for this user. The test on withdrawn consent searches for it too.
 */
const digest = '654bd49998ffa4a1c26d4842450212c9';

// The cache, the settings and the consents have to be in the context before startTrackers runs
// below.
Object.assign(context, { cache: new Cache(), settings: new Settings() } as Context);
// Starts with C0004 refused. A test that needs the consent grants it through setConsent.
context.onetrustConsents = { C0001: 1, C0004: 0 };
context.settings.set('privacy:consentGranted', true);
/**
 * One event is already waiting, as when the app reports something before its trackers have
 * started.
 */
const waiting: TrackedEvent[] = [['logout', { event: 'logout' }]];
// The listener gets the payload before the name, while a waiting event is a pair with the name
// first.
pubsub.on('analytics', (payload, name) => waiting.push([name, payload]));
startTrackers(waiting);

beforeEach(async () => {
  // Hits of the previous test may still be on their way. Without this wait they would arrive after
  // the lists are emptied and count for the next test.
  await settle();
  // Empties the list in place, because the recorders keep writing to this same array.
  calls.length = 0;
  // Clears the recorded posts but keeps the replacement, so the worker still gets nothing.
  posted.mockClear();
});

/**
 * Changing the record alone tells nobody: the event on the document announces it, just as
 * saveConsent does.
 */
function setConsent(C0004: number) {
  context.onetrustConsents.C0004 = C0004;
  document.dispatchEvent(new Event('change:C0004'));
}

/** Until all hits have gone out, each behind the one before. */
async function settle() {
  // The wait after it gives answers that come as promises, such as the client id, time to arrive
  // before a test looks at the calls.
  pubsub.trigger('pause');
  await new Promise(resolve => setTimeout(resolve, 20));
}

/** What a service was told, but for what comes with every event. */
function findCalls(name: string) {
  // Drops the operation and keeps the arguments, one list per call. For operations with a single
  // argument the tests flatten this once more.
  return calls.filter(([operation]) => operation === name).map(([, ...values]) => values);
}

/**
 * The numbers are chosen to tell sums apart: one piece costs 300, two cost 600, and the discount
 * on one piece is 400 - 300 = 100.
 */
const tv: OrderedProduct = {
  id: 'TV1',
  name: 'TV 42"',
  brand: 'Lumia',
  category: 'TV',
  categoryCode: 'C2101',
  price: 300,
  originalPrice: 400,
  quantity: 2,
  screenName: 'home',
  list: 'banner',
};

/**
 * The total is two pieces at 300. The row for the second step adds a trackStep of 3, which is why
 * it expects "step3".
 */
const checkout = {
  actionField: { step: 1, shippingMethod: 'ConsegnaBase', affiliation: 'IngenicoCard' },
  productEntryNumber: 1,
  totalPrice: 600,
  products: [tv],
};

/**
 * 800 is two pieces at the full price of 400 and comes back as cm2. The affiliation is expected to
 * become the payment type "Klarna".
 */
const purchase = {
  actionField: {
    id: 'ORDER-1',
    affiliation: 'IngenicoKlarna',
    revenue: 600,
    tax: 100,
    shipping: 5,
    totalItems: 2,
    totalWithoutDiscount: 800,
    shippingMethod: 'ConsegnaBase',
  },
  products: [tv],
};

/** What each tracker sends: a hit, a measurement, an event for the analysts, for advertisers, for push. */
const table: {
  /**
   * Ties each payload to what report takes for that name. A tracker left out of the second part
   * must send nothing at all.
   */
  [Name in AnalyticsEvent]?: [
    payload: Parameters<typeof report<Name>>[1],
    sent: {
      hit?: object;
      /**
       * A part of the posted text, so the fields in it have to follow each other in this order.
       */
      measurement?: string;
      event?: [string, object];
      /**
       * The name, the parameters and, for some events, an amount: 600 for two pieces put in the
       * cart at 300 each.
       */
      social?: object;
      push?: object;
    },
  ];
} = {
  screenView: [
    { screenType: 'category', screenName: 'tv/tv-led', id: 'C21', description: 'TV' },
    {
      hit: { '&t': 'appview', '&cd': 'tv/tv-led', '&uid': digest },
      social: ['ViewedCategory', { fb_content_id: 'C21' }],
      push: { name: 1001, properties: { categoryID: 'C21', categoryName: 'TV' } },
    },
  ],
  productImpression: [
    { ecommerce: { impressions: [tv] } },
    {
      hit: { '&cd': 'home', '&il1nm': 'banner', '&il1pi1id': 'TV1', '&il1pi1cd41': 'no-promo' },
      event: ['view_item_list', { item_list_name: 'Homepage Carousel', items: [{ index: '0' }] }],
    },
  ],
  productClick: [
    { ecommerce: { click: { actionField: {}, products: [tv] } } },
    {
      hit: { '&ec': 'product_click', '&ea': 'banner', '&el': 'TV1', '&pr1nm': 'TV 42"' },
      event: ['select_item', { items: [{ item_id: 'TV1', quantity: '1' }] }],
    },
  ],
  productView: [
    {
      ecommerce: {
        detail: {
          actionField: { list: 'tv' },
          products: [
            { ...tv, promotionEndDate: '2020-01-01T00:00:00+0000', leadTimeMax: 'presto' },
          ],
        },
      },
    },
    {
      measurement: 'ea=productDetail&pa=detail&el=TV1',
      event: [
        'view_item',
        {
          items: [
            {
              item_id: 'TV1',
              full_price_listino: 400,
              giorni_scadenza_promo: expect.any(Number),
              estimate_max_pre_address: '',
            },
          ],
        },
      ],
      social: ['fb_mobile_content_view', { fb_content_id: 'TV1' }, 300],
      push: { name: 1002, properties: { productID: 'TV1', productPrice: 300 } },
    },
  ],
  addToWishlist: [
    { ...tv, price: 12.5 },
    {
      hit: { '&ec': 'Wishlist', '&ea': 'Add', '&pa': 'add', '&pr1id': 'TV1' },
      event: ['add_to_wishlist', { item_id: 'TV1', full_price_listino: 400 }],
      social: ['fb_mobile_add_to_wishlist', { fb_content: 'TV 42"' }, 12.5],
      push: { name: 1003, properties: { productPrice: 12.5 } },
    },
  ],
  addToCart: [
    { ecommerce: { add: { products: [tv] }, itemListNameToCart: 'cart' }, cartCode: '17' },
    {
      measurement: 'ea=AddToCart&pa=add&el=TV1',
      event: ['add_to_cart', { item_list_name: 'Cart', value: 300, items: [{ quantity: 2 }] }],
      social: ['fb_mobile_add_to_cart', { fb_description: 'TV 42"' }, 600],
      push: { name: 1005, value: 300, transactionId: '17' },
    },
  ],
  removeFromCart: [
    {}, // the whole cart
    {
      hit: { '&ec': 'Ecommerce', '&ea': 'removeFromCart' },
      event: ['remove_from_cart', { value: 0, items: [{ quantity: 1 }] }],
    },
  ],
  checkoutStep1: [
    { event: 'checkout', ecommerce: { checkout } },
    {
      measurement: 'ea=checkout&pa=checkout&el=step1&cos=1&cd40=ConsegnaBase',
      event: ['view_cart', { value: 600, items: [{ discount: 100 }] }],
      push: { name: 1006, properties: { productID: 'TV1' } },
    },
  ],
  checkoutStep2: [
    {
      event: 'checkout',
      ecommerce: {
        checkout: {
          ...checkout,
          actionField: { ...checkout.actionField, trackStep: 3, shippingCode: 'STORE' },
        },
      },
    },
    {
      measurement: 'cd8=IngenicoCard&cd5=checkout&el=step3&cos=3',
      event: ['begin_checkout', { store_type: 'physical_store', modalita_acquisto: 'inNegozio' }],
      social: ['fb_mobile_initiated_checkout', { fb_content_id: '["TV1"]', fb_num_items: 1 }, 600],
    },
  ],
  checkoutStep3: [
    { event: 'checkout_option', ecommerce: { checkout } },
    { measurement: 'cd5=checkout_option&el=step4&cos=4' },
  ],
  purchase: [
    { ecommerce: { purchase, shippingType: 'consegna_a_domicilio' } },
    {
      measurement: 'cm2=800&ea=purchase&pa=purchase&cu=EUR',
      event: ['purchase', { payment_type: 'Klarna', store_type: 'online_store', shipping: '5' }],
      push: { name: 1007, properties: { productID: 'TV1' } },
    },
  ],
  viewPromotionBanner: [
    { creativeName: 'Saldi', creativeSlot: 3, promotionId: 'p1', promotionName: 'Saldi' },
    { event: ['view_promotion', { creative_slot: '3', creative_name: 'Saldi' }] },
  ],
  select_store_in_checkout: [
    {
      data: {
        value: 300,
        products: [
          {
            code: 'TV1',
            quantity: 1,
            price: { originalValue: 300 },
            originalPrice: { value: 400 },
          },
        ] as never,
      },
    },
    { event: ['add_payment_info', { items: [{ price: 300, discount: 100 }] }] },
  ],
  availabilityCheck: [
    { id: 'TV1', name: 'TV 42"' }, // whose category nobody knows
    { hit: { '&ec': 'prodotto', '&el': '_TV 42"' } },
  ],
  availabilityList: [
    { type: 'nearest', aviable: 2, notAviable: 5 },
    { hit: { '&ec': 'prodotto', '&ea': 'prodotto_vicino_a_te', '&el': 'PD2-ND5' } },
  ],
  ConfermaAnnulla: [
    {
      event: 'conferma-annullamento',
      data: { id: 'ORDER-1', value: 600, shipping: 5, tax: 100 },
    },
    {
      hit: { '&ec': 'Ecommerce', '&ea': 'conferma-annullamento', '&el': 'ORDER-1' },
      event: ['refund', { transaction_id: 'ORDER-1', value: 600, items: [] }],
    },
  ],
  checkout_error: [
    { event: 'e'.repeat(120) },
    { event: ['checkout_error', { event: 'e'.repeat(120), error_pre_authorization: 'no' }] },
  ],
  onboarding_page: [{ pageNumber: 1 }, {}],
};

test.each(Object.entries(table))('what the trackers send for "%s"', async (name, row) => {
  // Object.entries loses the tie between a name and its row, so the types are stated again here.
  const [payload, expected] = row as [
    object,
    { [Tracker in 'hit' | 'measurement' | 'event' | 'social' | 'push']?: unknown },
  ];
  context.user = user;
  // Every row runs with a known user and with consent, so a missing call can't be put down to
  // either of them.
  setConsent(1);
  report(name as 'logout', payload as never);
  await settle();

  // Gives an empty list when nothing is expected, so the comparison also fails on a hit too many.
  const match = (told?: unknown) => (told ? [expect.objectContaining(told as object)] : []);
  expect(findCalls('analyticsTracker.send').flat()).toEqual(match(expected.hit));
  // toMatchObject is loose about the fields of an object but not about the length of a list:
  // filtering out undefined leaves an empty list, which then demands that no event was sent.
  expect(findCalls('push.addCustomEvent').flat()).toMatchObject([expected.push].filter(Boolean));
  expect(findCalls('appAnalytics.logEvent')).toMatchObject([expected.event].filter(Boolean));
  expect(findCalls('socialEvents.logEvent')).toMatchObject([expected.social].filter(Boolean));
  // The worker gets an object with the body as a text, and just that text is compared.
  const bodies = posted.mock.calls.map(([hit]) => (hit as { payload: string }).payload);
  expect(bodies).toEqual(
    expected.measurement ? [expect.stringContaining(expected.measurement as string)] : [],
  );
});

// Sends an empty payload under every name in the table and expects that no error is reported. The
// last check shows that the events did reach the trackers, since an empty list of errors would
// also fit trackers that did nothing.
test('an event of which nothing more is told costs no tracker the event', async () => {
  const onError = vi.spyOn(window, 'reportError').mockImplementation(() => {});
  setConsent(1);
  for (const name of Object.keys(table)) report(name as 'logout', {} as never);
  await settle();
  expect(onError.mock.calls).toEqual([]);
  expect(findCalls('socialEvents.logEvent').map(([name]) => name)).toContain(
    'fb_mobile_add_to_cart',
  );
});

test('a long text that is cut within an emoji is still sent', async () => {
  // The emoji takes two units in a JavaScript string, so the name is 101 long, and a cut at 100
  // leaves half a character. encodeURIComponent throws on such a half.
  const name = `${'n'.repeat(99)}📺`;
  report('addToCart', { ecommerce: { add: { products: [{ ...tv, name }] } } });
  await settle();
  expect(posted).toHaveBeenCalledOnce();
});

test('nobody can tell from an event who the shopper is, once the consent is taken back', async () => {
  context.user = user;
  setConsent(1);
  // The consent is given first and then taken back, so the trackers have had the chance to learn
  // who the user is.
  setConsent(0);
  // News of the user that comes after the withdrawal must not bring the identity back.
  pubsub.trigger('user:fetch', user);
  await settle();
  // Calls made while the consent held may name the user, so only what follows counts.
  calls.length = 0;
  report('signin', {});
  report('addToCart', { ecommerce: { add: { products: [tv] } } });
  await settle();

  // Searches everything recorded as one text, so the identity is found in whichever field it turns
  // up.
  expect(JSON.stringify([calls, posted.mock.calls])).not.toMatch(new RegExp(`${digest}|giulia`));
  // The sign-in is still measured, but marked with "&npa" and "&aip". The addition to the cart
  // makes no hit here, because it goes out as a measurement.
  expect(findCalls('analyticsTracker.send')).toEqual([
    [expect.objectContaining({ '&ea': 'login', '&npa': 1, '&aip': 1 })],
  ]);
  // With consent the same addition gives one event for each of these two services, as its row in
  // the table shows.
  expect(findCalls('socialEvents.logEvent')).toEqual([]);
  expect(findCalls('push.addCustomEvent')).toEqual([]);
});

test('after the sign-out all trackers know nobody', async () => {
  context.user = user;
  setConsent(1);
  await settle();
  calls.length = 0;
  // The user is gone from the context before the sign-out is announced, so a tracker that looks
  // there finds nobody.
  delete context.user;
  pubsub.trigger('logout', user);
  report('logout', { event: 'logout' });
  await settle();
  // Exactly one call, because those made while signing in were emptied above.
  expect(findCalls('appAnalytics.setUserId')).toEqual([[null]]);
  expect(findCalls('push.setNamedUser')).toEqual([['']]);
  // Comes from the logout entry of the push events. Other attributes are set as well, so the list
  // is only searched for this one.
  expect(findCalls('attribute')).toContainEqual(['customer_name', '']);
  expect(findCalls('analyticsTracker.set')).toContainEqual(['&uid', '']);
});

test('what fails in one tracker reaches neither the others nor the screen', async () => {
  const onError = vi.spyOn(window, 'reportError').mockImplementation(() => {});
  const failure = new Error('No service');
  // Fails for one call only; the next call reaches the real method again.
  vi.spyOn(context.ga4f!, 'track').mockImplementationOnce(() => {
    throw failure;
  });
  setConsent(1);
  report('productView', table.productView![0]!);
  await settle();
  // The very same error is reported once: it is neither swallowed nor passed on to the code that
  // reported the event.
  expect(onError.mock.calls).toEqual([[failure]]);
  expect(findCalls('socialEvents.logEvent')).toHaveLength(1);
});

// A link without a host has no source and the medium "referrer", while a full address gives its
// host as the source. The short names and an encoded referrer work like the utm ones. Campaign
// fields are dropped from the screen's name but other fields stay, and a source without a campaign
// sends nothing.
test.each([
  ['online/tv?utm_campaign=x', { '&cn': 'x', '&cs': '', '&cm': 'referrer' }],
  ['https://www.zelvaro.example/tv?utm_campaign=x', { '&cn': 'x', '&cs': 'www.zelvaro.example' }],
  ['home?cn=x&cs=y', { '&cn': 'x', '&cs': 'y' }],
  ['home?referrer=utm_campaign%3Dx%26utm_source%3Dy', { '&cn': 'x', '&cs': 'y' }],
  ['home?utm_campaign=x&screen_name=s', { '&cd': 'home?screen_name=s' }],
  ['home?utm_source=y', undefined],
])('the link "%s" counts for its campaign', async (url, expected) => {
  report('openUrl', { url });
  await settle();
  expect(findCalls('analyticsTracker.send').flat()).toMatchObject([expected].filter(Boolean));
});

// Needs no wait, since dispatchEvent runs its listeners before it returns. The link is added to
// the event afterwards because the Event constructor takes no fields of one's own.
test('a tap on a push message opens its link', () => {
  const event = new Event('urbanairship.deep_link');
  document.dispatchEvent(Object.assign(event, { deepLink: 'zelvaro://promo/1' }));
  expect(handleOpenURL).toHaveBeenCalledWith('zelvaro://promo/1');
});
