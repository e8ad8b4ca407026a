/*
 * Draws real pictures on a canvas and reads single pixels back, to find the edges of the band and
 * of the text box to the pixel.
 */
import { expect, test } from 'vitest';
import { frameScreenshot, wrapText } from './frameScreenshot';

/** A picture in one colour. */
function paint(width: number, height: number, color: string) {
  const canvas = document.createElement('canvas');
  Object.assign(canvas, { width, height });
  const picture = canvas.getContext('2d')!;
  picture.fillStyle = color;
  picture.fillRect(0, 0, width, height);
  return canvas;
}

test('a screenshot gets the brand below and its text above, also when the logo is missing', async () => {
  const screenshot = paint(1080, 1920, 'white').toDataURL();
  const image = new Image();
  image.src = await frameScreenshot(screenshot, { text: 'TV', logoSrc: 'data:,' });
  await image.decode();
  // Red shows through wherever the framed picture would leave a gap.
  const picture = paint(1080, 1920, 'red').getContext('2d')!;
  picture.drawImage(image, 0, 0);
  const read = (x: number, y: number) => [...picture.getImageData(x, y, 1, 1).data.slice(0, 3)];
  const [white, box, band] = [
    [255, 255, 255],
    [138, 138, 138],
    [13, 28, 67],
  ];
  // The band takes a tenth of 1920, 192 pixels, and so starts at 1728. The box is 756 + 2 * 54 =
  // 864 wide and 53 + 2 * 54 = 161 high.
  expect([read(540, 1727), read(540, 1728)]).toEqual([white, band]);
  // One line of 53 pixels between margins of 54, with a round corner.
  expect([read(863, 80), read(864, 80), read(600, 160), read(600, 161)]).toEqual([
    box,
    white,
    box,
    white,
  ]);
  expect(read(862, 159)).toEqual(white);
});

test('text breaks between words, and a long word keeps a line of its own', () => {
  const picture = paint(9, 9, 'white').getContext('2d')!;
  picture.font = '10px monospace';
  const width = picture.measureText('0123456789').width;
  const lines = wrapText(picture, 'Frigorifero-combinato da 400 litri', width);
  // The first word is too wide, but its line is still empty and takes it. 'da 400 litri ' has 13
  // characters where 10 fit, so 'litri' moves on.
  expect(lines).toEqual(['Frigorifero-combinato ', 'da 400 ', 'litri ']);
  expect(wrapText(picture, '', width)).toHaveLength(1);
});
