/*
 * Lets the browser's camera read a barcode and a QR code from a picture made for the purpose.
 * Before the test, both codes are drawn on a page whose screenshot becomes the camera's film, and
 * a development server starts. The test then loads the app's page from that server with the
 * scanner example in place of the app.
 */
import { readFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { createServer, type ViteDevServer } from 'vite';
import { prepareZXingModule, writeBarcode } from 'zxing-wasm/writer';
import { findChromium } from '../scripts/chromium.js';
import { expect, test } from './test.ts';

/** What the camera sees: one picture with both codes. */
const film = join(tmpdir(), 'codes.mjpeg');
/**
 * The last digit is the check digit of EAN-13. The first twelve, weighted 1 and 3 in turn, add up
 * to 103, and 7 more make 110.
 */
const productCode = '8001234567897';
const address = 'https://www.zelvaro.example/?s=1';

test.use({
  permissions: ['camera'],
  launchOptions: {
    executablePath: findChromium(),
    args: ['--use-fake-device-for-media-stream', `--use-file-for-fake-video-capture=${film}`],
  },
});

let server: ViteDevServer;

test.beforeAll(async ({ browser }) => {
  const wasmBinary = readFileSync('node_modules/zxing-wasm/dist/writer/zxing_writer.wasm');
  prepareZXingModule({ overrides: { wasmBinary: wasmBinary.buffer } });
  const { svg: barCode } = await writeBarcode(productCode, { format: 'EAN13', scale: 3 });
  const { svg: qrCode } = await writeBarcode(address, { format: 'QRCode', scale: 5 });

  // Small, so that both codes fill a good part of the one frame.
  const page = await browser.newPage({ viewport: { width: 640, height: 480 } });
  await page.setContent(barCode + qrCode);
  await page.screenshot({ path: film, type: 'jpeg' });
  await page.close();

  // Port 0 takes any free port, so the address is known only after `listen`.
  server = await createServer({ server: { port: 0 } });
  await server.listen();
});

test.afterAll(() => server.close());

test('the camera reads the kind of code that was asked for', async ({ page }) => {
  // The page as it is, with its content policy, but another script in place of the app.
  await page.route('**/src/loader.ts', route => route.fulfill({ contentType: 'text/javascript' }));
  await page.goto(server.resolvedUrls!.local[0]!);
  await page.addScriptTag({ url: '/journeys/scannerPage.ts', type: 'module' });

  // Both codes are in view all the time, so the right text appears only if the reader keeps to the
  // kind asked for.
  await page.getByRole('button', { name: 'Codice a barre' }).tap();
  await expect(page.getByText(productCode)).toBeVisible();
  await page.getByRole('button', { name: 'Codice QR' }).tap();
  await expect(page.getByText(address)).toBeVisible();
  // No video element may stay behind once a code has been read.
  await expect(page.locator('video')).toHaveCount(0);
});
