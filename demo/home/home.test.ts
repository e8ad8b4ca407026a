/*
 * Reads the home page through the demo server and checks that its addresses lead somewhere and
 * that its layout can be switched. The JSON is searched as text, so an address counts at any
 * depth.
 */
import { expect, test } from 'vitest';
import { findProduct, listProducts } from '../catalogue/assortment/catalogue.ts';
import { shop } from '../server.ts';
import { visit } from '../testShop.ts';

/**
 * The route looks for "tablet" and "test" within the label, so these four cover each pairing of
 * device and staff.
 */
const labels = ['mobile', 'tablet', 'mobiletest', 'tablettest'];

async function readHomepage(label: string) {
  const ask = await visit();
  const path = '/catalogs/mobileAppContentCatalog/Staged/homepage/fullcomponentlist';
  return (await ask(`${path}?label=homepageapp${label}-nvt`)).text();
}

/** What the page says of its pictures and links, wherever it says it. */
const findAll = (page: string, pattern: RegExp) => [...new Set(page.match(pattern))];

test.each(labels)('every picture and every link of the page "%s" leads somewhere', async label => {
  const page = await readHomepage(label);
  const films = /\/films\//; // files, which only the whole server sends
  const pictures = findAll(page, /(?<=")\/online\/_ui\/(home|categories)[^"]+/g);
  for (const picture of pictures.filter(path => !films.test(path))) {
    expect([picture, (await shop.request(picture)).status]).toEqual([picture, 200]);
  }

  const links = findAll(page, /(?<=")\/(promotions|productlist|products)\/[^"/]+/g);
  // Without a minimum, a page with no links would pass, as the loop would have nothing to check.
  expect(links.length).toBeGreaterThan(8);
  for (const link of links) {
    const code = link.split('/').at(-1)!;
    expect([link, listProducts(code).length > 0 || findProduct(code) !== undefined]).toEqual([
      link,
      true,
    ]);
  }
});

test('another layout can be asked for', async () => {
  const choose = (layout: string) =>
    shop.request('/demo/home', { method: 'POST', body: JSON.stringify({ layout }) });
  await choose('special');
  expect(await readHomepage('mobile')).toContain('"view":"VIDEO"');
  // The layout outlives the request, so it is put back for later readers.
  await choose('standard');
  expect(await readHomepage('mobile')).not.toContain('"view":"VIDEO"');
});
