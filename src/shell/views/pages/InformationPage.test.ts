/*
 * Checks in a browser how the two information pages draw their server texts and follow links.
 * Requests are held until a test answers them, so show() can render a page, wait for its one
 * request, answer it and wait for the content. The tests then look at the drawn text or at the
 * recorded calls.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { page as screen } from 'vitest/browser';
import { type Context, context, device, env, type PageView, Settings } from '#framework';
import { recordOpenedPages } from '#platform';
import { holdRequests } from '../../../framework/requestsFixture';
import { loadConfiguration } from '../../configuration';
import { DeliveryInfoModalPage } from './DeliveryInfoModalPage';
import { InfoAboutPriceCalculationModalPage } from './InfoAboutPriceCalculationModalPage';

const requests = holdRequests();
const openUrl = vi.fn();

beforeEach(() => {
  vi.restoreAllMocks();
  localStorage.clear();
  loadConfiguration();
  env.WEB_SITE_URL = 'https://www.zelvaro.example/online';
  const page = { openUrl } as object as Context['page'];
  Object.assign(context, { page, settings: new Settings() });
});

/** Shows a page whose request is answered with this. Gives the address of the request. */
async function show(page: PageView, answer: object, status?: number) {
  // Drops the requests of earlier pages, so that index 0 is the one this page makes.
  requests.length = 0;
  document.body.replaceChildren(page.el);
  page.render();
  await vi.waitFor(() => expect(requests).toHaveLength(1));
  requests[0]!.answer(answer, status);
  // The text is cleaned asynchronously, so the content appears some time after the answer.
  await vi.waitFor(() => expect(page.el.querySelector('.content')).not.toBeNull());
  return requests[0]!.url;
}

// The last two columns are the expected calls of openUrl and the expected windows. Just one is
// filled in each row: on an iPhone the relative link becomes a full address in a window, elsewhere
// it stays as written.
test.each([
  ['an iPhone', true, [], [['https://www.zelvaro.example/online/faq', '_system']]],
  ['any other device', false, [['/online/faq']], []],
])('the links of the delivery page on %s', async (_device, isIos, routes, windows) => {
  vi.spyOn(device, 'isIos').mockReturnValue(isIos);
  const pages = recordOpenedPages();
  // The rows share this mock, so calls from the row before must not count.
  openUrl.mockClear();
  const page = new DeliveryInfoModalPage({ origin: 'CHECKOUT', animated: false });
  const url = await show(page, { message: '<a href="/online/faq">FAQ</a>' });
  expect(url).toMatch(/zel\/leadtime\/CHECKOUT$/);

  await screen.getByText('FAQ').click();
  expect([openUrl.mock.calls, pages]).toEqual([routes, windows]);
});

test.each([
  ['"<p>Il prezzo più basso</p>"', 'Il prezzo più basso'],
  ['<p>Il prezzo più basso</p>', 'Il prezzo più basso'],
  ['', ''],
])('without an answer the price page shows the stored %s', async (stored, text) => {
  // Written straight to the storage, once in JSON quotes and once bare: both must give the same
  // text.
  localStorage.setItem('app:plpModalContent', stored);
  const page = new InfoAboutPriceCalculationModalPage({ origin: 'PDP', animated: false });
  // The failed request brings no text, which sends the page to the stored one.
  await show(page, {}, 500);
  expect(page.el.querySelector('.content')!.textContent).toBe(text);
  await expect.element(screen.getByRole('button', { name: 'Ho capito, grazie' })).toBeVisible();
});

test('the price page leaves out the title and the buttons of the web site', async () => {
  const page = new InfoAboutPriceCalculationModalPage({ origin: 'PDP', animated: false });
  const text = `<b class="panel-modal__title">Prezzi</b><p>Il più basso</p>
    <p class="panel-modal__buttons">Chiudi</p>`;
  await show(page, { text });
  // The line break before the removed buttons remains as blank text, hence the trim.
  expect(page.el.querySelector('.content')!.textContent!.trim()).toBe('Il più basso');
});
