import { gzipSync } from 'node:zlib';
import { expect, test } from '@playwright/test';

test('the first list of products waits for no more than 112 kB of code and styles', async ({
  page,
}) => {
  const files: Promise<[name: string, size: number]>[] = [];
  page.on('response', response => {
    const name = response.url().match(/[^/]*\.(js|css)$/)?.[0];
    if (name) files.push(response.body().then(body => [name, gzipSync(body).length]));
  });
  await page.goto('/#algolia/a');
  await expect(page.locator('.products-page .product-list-item .title').nth(3)).toBeVisible();

  const sizes = await Promise.all(files);
  const total = sizes.reduce((sum, [, size]) => sum + size, 0);
  expect(total, sizes.join('\n')).toBeLessThan(112_000);
});
