import { writeFileSync } from 'node:fs';
import { chromium } from '@playwright/test';
import { runnerImport } from 'vite';
import { findChromium } from './chromium.js';

// The room in which products stand where there is no camera. Run it after a change of the room; fewer
// samples give a quick draft: node scripts/write-room.js 1
const samples = Number(process.argv[2] ?? 12);
const size = 2400;
const { module } = await runnerImport('./scripts/room/trace.ts');
const pixels = Buffer.from(module.photograph(size, samples)).toString('base64');

const browser = await chromium.launch({ executablePath: findChromium() });
const page = await browser.newPage();
await page.setContent('<canvas></canvas>');
await page.evaluate(
  ({ pixels, size }) => {
    const canvas = /** @type {HTMLCanvasElement} */ (document.querySelector('canvas'));
    canvas.width = size;
    canvas.height = size;
    const bytes = Uint8ClampedArray.from(atob(pixels), byte => byte.charCodeAt(0));
    canvas.getContext('2d')?.putImageData(new ImageData(bytes, size), 0, 0);
  },
  { pixels, size },
);
await save('ar_mock_room.jpg', 1200, 1200);
await save('ar/ar_mock_screenshot.png', 360, 640); // of a phone
await browser.close();

/**
 * Writes the middle of the picture at full height.
 * @param {string} name
 * @param {number} width
 * @param {number} height
 */
async function save(name, width, height) {
  const bytes = await page.evaluate(
    ({ name, width, height }) => {
      const picture = /** @type {HTMLCanvasElement} */ (document.querySelector('canvas'));
      const canvas = new OffscreenCanvas(width, height);
      const copy = canvas.getContext('2d');
      if (copy) copy.imageSmoothingQuality = 'high';
      copy?.drawImage(picture, (width - height) / 2, 0, height, height);
      const type = name.endsWith('.jpg') ? 'image/jpeg' : 'image/png';
      return canvas
        .convertToBlob({ type, quality: 0.8 })
        .then(async blob => [...new Uint8Array(await blob.arrayBuffer())]);
    },
    { name, width, height },
  );
  writeFileSync(`public/assets/img/${name}`, Buffer.from(bytes));
}
