/*
 * Checks the reviews page from the request to the visible text, with requests held back until a
 * test answers them. Each test opens a page, answers by position in the list of requests, and
 * compares the lines that a reader would see. One covers a full answer, the other a failure
 * followed by a retry whose answer has no summary.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { type Context, context, env, Network, State, ViewStack } from '#framework';
import { Configuration, loadConfiguration } from '#shell';
import { holdRequests } from '../../../framework/requestsFixture';
import { ComparedProducts } from '../../catalogue/models/ComparedProducts';
import { Product } from '../../catalogue/models/Product';
import { ReviewsPage } from './ReviewsPage';

const requests = holdRequests();

/**
 * The markup in the review text is deliberate: the card expects it back as literal characters,
 * which shows that it is escaped.
 */
const review = {
  products: [{ rating: { rating: 3.25 }, review: '<b>Buono</b>' }],
  customer: { display_name: 'Elena', display_location: 'Bari' },
  last_updated_date: '2021-03-05',
  aux: [{ key: 'purchasedate', value: '2021-01-20T10:00:00+01:00' }],
};
/**
 * 3.25 is held exactly in binary, and toFixed(1) takes the higher neighbour of such a tie, hence
 * 3.3.
 */
const card = [
  'Voto',
  '3.3',
  'Elena Bari',
  '<b>Buono</b>',
  'Acquisto verificato il 20 gennaio 2021',
  'Pubblicata il 05 marzo 2021',
];

beforeEach(() => {
  // Empties the shared array in place, so that index 0 is the first request of the current test.
  requests.length = 0;
  loadConfiguration();
  Object.assign(context, {
    configuration: new Configuration(),
    network: new Network(context),
    collections: { comparedProducts: new ComparedProducts() },
  } as object as Context);
});

/**
 * Building the page already sends the request, so requests[0] is there as soon as this returns.
 */
function open() {
  const state = new State({ viewstack: new ViewStack() });
  const model = new Product({ code: 'A1', title: 'Lavatrice', url: '/a/' });
  const look = { classNameByCategory: '', primaryColor: '' };
  const page = new ReviewsPage({ state, model, animated: false, ...look });
  document.body.replaceChildren(page.render().el);
}

/** The lines below the small bar that offers the product. The digits stand under the stars. */
async function readLines(first: string) {
  await vi.waitFor(() => expect(document.querySelector('.content')).not.toBeNull());
  const content = document.querySelector<HTMLElement>('.content')!;
  await vi.waitFor(() => expect(content.textContent).toContain(first));
  // biome-ignore lint/performance/useDomNodeTextContent: it tells the lines apart.
  return content.innerText.split(/\s*\n\s*/).filter(line => !/^\d?$/.test(line));
}

test('shows what all buyers say together, and each by themselves', async () => {
  open();
  const attributes = [{ name: 'Design', rating: 0.5 }];
  const summary = { rating: { rating: 4.333, product: { count: 1, attributes } } };
  // 4.333 isn't whole, so the summary shows two decimals, while the aspect's 0.5 is printed as it
  // is.
  requests[0]!.answer({ reviews: [review], summary, policy: { text: '', url: '' } });
  expect(await readLines('Recensioni')).toEqual([
    'Recensioni Lavatrice',
    'Voto',
    '4.33',
    '1 recensioni',
    'Design',
    '0.5',
    ...card,
    'Altre recensioni qui',
  ]);
});

test('tries again when the service did not answer, and says when nobody has rated', async () => {
  open();
  requests[0]!.answer({}, 500);
  expect((await readLines('riprova')).at(-1)).toBe('Riprova');
  document.querySelector<HTMLElement>('.ui-retry-view button')!.click();
  // No summary here: the heading, the totals and the button for more give way to the apology, yet
  // the card is still listed.
  requests[1]!.answer({ reviews: [review], policy: { text: '', url: '' } });
  expect(await readLines('Siamo')).toEqual([
    'Siamo spiacenti. Per questo prodotto non sono presenti recensioni.',
    ...card,
  ]);
  expect(requests[1]!.url).not.toContain(env.REEVOO_USER);
});
