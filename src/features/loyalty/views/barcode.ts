import { nothing, type TemplateResult } from 'lit-html';
import { guard } from 'lit-html/directives/guard.js';
import { until } from 'lit-html/directives/until.js';

interface Bars {
  color?: string;
  /** In pixels. */
  height?: number;
  /** Stands in its place when the number makes none. */
  otherwise?: TemplateResult | typeof nothing;
}

/**
 * A number as an EAN-13 barcode with its digits below, for a template. It is drawn anew only when the
 * number has changed.
 */
export function barcode(number: string, bars: Bars = {}) {
  const { otherwise = nothing } = bars;
  return guard([number], () =>
    until(
      drawBarcode(number, bars).catch(() => otherwise),
      nothing,
    ),
  );
}

export async function drawBarcode(
  number: string,
  { color = '#000000', height = 80, otherwise = nothing }: Bars = {},
) {
  const { default: draw } = await import('jsbarcode');
  const picture = document.createElementNS('http://www.w3.org/2000/svg', 'svg');
  let isValid = true;
  draw(picture, number, {
    format: 'EAN13',
    lineColor: color,
    height,
    font: 'robotomedium, sans-serif',
    valid(valid) {
      isValid = valid;
    },
  });
  picture.setAttribute('class', 'barcode');
  picture.setAttribute('role', 'img');
  picture.setAttribute('aria-label', number);
  return isValid ? picture : otherwise;
}
