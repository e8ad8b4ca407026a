/*
 * Checks that what `drawBarcode` draws can be read back by the app's scanner, with a canvas stream
 * in place of the camera, and that an invalid number yields `nothing`.
 */
import { nothing } from 'lit-html';
import { expect, test, vi } from 'vitest';
import { createScanner } from '../../../platform/scanner';
import { drawBarcode } from './barcode';

/** Holds a picture before the camera. */
async function showToCamera(drawing: SVGSVGElement) {
  const picture = new Image();
  picture.src = `data:image/svg+xml,${encodeURIComponent(drawing.outerHTML)}`;
  // A picture that is not decoded yet would leave the canvas white.
  await picture.decode();
  const canvas = document.createElement('canvas');
  canvas.width = 640;
  canvas.height = 480;
  const painter = canvas.getContext('2d')!;
  const draw = () => {
    painter.fillStyle = 'white';
    painter.fillRect(0, 0, 640, 480);
    painter.drawImage(picture, 200, 150);
  };
  const timer = setInterval(draw, 40); // a camera without new pictures sends none
  vi.spyOn(navigator.mediaDevices, 'getUserMedia').mockResolvedValue(canvas.captureStream());
  return () => clearInterval(timer);
}

test.each([
  ['of the card', '2980004750218', {}],
  ['of a coupon', '2970000000127', { color: '#50475e', height: 50 }],
])('the scanner reads the barcode %s', async (_name, number, bars) => {
  const takeAway = await showToCamera((await drawBarcode(number, bars)) as SVGSVGElement);
  const scanner = createScanner();
  expect(await scanner.scan('EAN_13')).toBe(number);
  scanner.stop();
  takeAway();
});

// EAN-13 weighs the first twelve digits by 1 and 3 in turn: here they add up to 72, so only 8
// completes 80, and 9 is refused.
test('a number with a wrong last digit makes no barcode', async () => {
  expect(await drawBarcode('2980004750219')).toBe(nothing);
});
