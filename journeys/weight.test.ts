import { expect, test } from './test.ts';

test('the first list of products waits for no more than 105 kB of code and styles', async ({
  page,
}) => {
  const files: Promise<[name: string, size: number]>[] = [];
  page.on('requestfinished', request => {
    const name = request.url().match(/[^/]*\.(js|css)$/)?.[0];
    // As they are sent: small files aren't packed, so that many of them weigh more than a large one.
    if (name) files.push(request.sizes().then(sizes => [name, sizes.responseBodySize]));
  });
  // Whatever no list waits for comes a second later or more. Here it never does: on a busy machine
  // it would come before the list.
  await page.addInitScript(() => {
    const { setTimeout } = window;
    const startSoon = (...timer: Parameters<typeof setTimeout>) =>
      (timer[1] ?? 0) < 1000 ? setTimeout(...timer) : 0;
    Object.assign(window, { setTimeout: startSoon });
  });
  await page.goto('/#algolia/a');
  await expect(page.locator('.products-page .product-list-item .title').nth(3)).toBeVisible();

  const sizes = await Promise.all(files);
  const total = sizes.reduce((sum, [, size]) => sum + size, 0);
  expect(total, sizes.join('\n')).toBeLessThan(105_000);
});
