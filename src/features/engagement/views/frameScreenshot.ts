import { arScreenshot } from '#shell';

/** What a screenshot gets: the brand at its lower edge, and a text in its upper left corner. */
export interface Frame {
  text: string;
  /** The address of a picture. */
  logoSrc: string;
  logoBackgroundColor: string;
  /** Shares of the screenshot's height. */
  logoHeightPercent: number;
  textFontSizePercent: number;
  textLineHeightPercent: number;
  /** Shares of its width. */
  textMarginPercent: number;
  textMaxWidthPercent: number;
  textFontFamily: string;
  textColor: string;
  textBackground: string;
  /** Twice the radius of the box's one round corner, in pixels. */
  textBackgroundCornerRadius: number;
}

const standardFrame: Frame = {
  text: '',
  logoSrc: arScreenshot,
  logoBackgroundColor: '#0D1C43',
  logoHeightPercent: 0.1,
  textFontSizePercent: 0.018,
  textLineHeightPercent: 0.028,
  textMarginPercent: 0.05,
  textMaxWidthPercent: 0.7,
  textFontFamily: 'Helvetica',
  textColor: '#FFF',
  textBackground: 'rgba(0,0,0,0.46)',
  textBackgroundCornerRadius: 60,
};

/** Draws the frame over a screenshot. Both are data addresses; the answer is a PNG. */
export async function frameScreenshot(image: string, options: Partial<Frame>) {
  const frame = { ...standardFrame, ...options };
  const screenshot = await loadImage(image);
  const logo = await loadImage(frame.logoSrc).catch(() => undefined); // the band stays without it
  const canvas = document.createElement('canvas');
  canvas.width = screenshot.naturalWidth;
  canvas.height = screenshot.naturalHeight;
  const picture = canvas.getContext('2d')!;
  picture.drawImage(screenshot, 0, 0);
  drawBand(picture, frame, logo);
  drawText(picture, frame);
  return canvas.toDataURL('image/png');
}

async function loadImage(address: string) {
  const image = new Image();
  image.src = address;
  await image.decode();
  return image;
}

function drawBand(picture: CanvasRenderingContext2D, frame: Frame, logo?: HTMLImageElement) {
  const { width, height } = picture.canvas;
  const bandHeight = Math.floor(height * frame.logoHeightPercent);
  const top = height - bandHeight;
  picture.fillStyle = frame.logoBackgroundColor;
  picture.fillRect(0, top, width, bandHeight);
  if (!logo) return;
  const logoWidth = (logo.naturalWidth * bandHeight) / logo.naturalHeight;
  picture.drawImage(logo, Math.floor((width - logoWidth) / 2), top, logoWidth, bandHeight);
}

function drawText(picture: CanvasRenderingContext2D, frame: Frame) {
  const { width, height } = picture.canvas;
  const margin = Math.floor(width * frame.textMarginPercent);
  const textWidth = Math.floor(width * frame.textMaxWidthPercent);
  const lineHeight = Math.floor(height * frame.textLineHeightPercent);
  const fontSize = Math.floor(height * frame.textFontSizePercent);
  picture.font = `bold ${fontSize}pt ${frame.textFontFamily}`;
  const lines = wrapText(picture, frame.text, textWidth);

  picture.fillStyle = frame.textBackground;
  picture.beginPath();
  const boxHeight = lines.length * lineHeight + 2 * margin;
  const corner = frame.textBackgroundCornerRadius / 2;
  picture.roundRect(0, 0, textWidth + 2 * margin, boxHeight, [0, 0, corner, 0]);
  picture.fill();

  picture.fillStyle = frame.textColor;
  for (const [index, line] of lines.entries()) {
    picture.fillText(line, margin, margin + lineHeight * (index + 1));
  }
}

/** Breaks the text between words. A word that is wider than the line has one of its own. */
export function wrapText(picture: CanvasRenderingContext2D, text: string, width: number) {
  const lines = [''];
  for (const word of text.split(' ')) {
    const line = lines.at(-1)!;
    const longerLine = `${line}${word} `;
    if (line && picture.measureText(longerLine).width > width) lines.push(`${word} `);
    else lines[lines.length - 1] = longerLine;
  }
  return lines;
}
