import { expect, type Page, test } from '@playwright/test';
import { build, type PreviewServer, preview } from 'vite';
import type { HybrisAuth } from '../src/account/models/HybrisAuth';

declare global {
  interface Window {
    auth: HybrisAuth;
    openSwitch(): Promise<void>;
  }
}

let server: PreviewServer;

test.beforeAll(async () => {
  const outDir = test.info().outputPath('app');
  const input = ['index.html', 'journeys/environmentPage.ts'];
  const rolldownOptions = { input, output: { entryFileNames: '[name].js' } };
  await build({ mode: 'demo', logLevel: 'warn', build: { outDir, rolldownOptions } });
  server = await preview({ mode: 'demo', build: { outDir }, preview: { port: 0 } });
});

test.afterAll(() => server.close());

test('a tester with the access code starts the app on other servers, signed out', async ({
  page,
}) => {
  // The switch forgets all that the phone has stored.
  await page.addInitScript(() => {
    localStorage.setItem('app:init', 'true');
    localStorage.setItem('demo:consent', '{}');
  });
  await page.goto(`${server.resolvedUrls!.local[0]}?platform=ios`);
  await reachIntoApp(page);
  await page.evaluate(
    () =>
      new Promise(done =>
        window.auth.login({ username: 'giulia@example.com', password: 'Prova-1234' }, done),
      ),
  );
  expect(await isSignedIn(page)).toBe(true);

  await page.evaluate(() => window.openSwitch());
  const password = page.getByLabel('Password', { exact: true });
  await password.fill('demo-env1!');
  await password.press('Enter');
  await expect(page.getByText('Password non valida')).toBeVisible();
  await password.fill('demo-Env1!');
  await password.press('Enter');
  await page.getByRole('button', { name: 'quality-2', exact: true }).tap();
  await page.getByRole('button', { name: 'Conferma' }).tap();

  await expect(page).toHaveURL(/index\.html\?platform=ios/);
  await expect(page.locator('html')).toHaveClass(/not-env-production/);
  await reachIntoApp(page);
  expect(await isSignedIn(page)).toBe(false);
});

async function reachIntoApp(page: Page) {
  await expect(page.locator('#boot-placeholder')).toHaveCount(0);
  await page.addScriptTag({ url: 'environmentPage.js', type: 'module' });
}

const isSignedIn = (page: Page) => page.evaluate(() => window.auth.isLoggedIn());
