/*
 * Fetches the served licence text, without opening a page, and checks it against one pattern for
 * each source.
 */
import { expect, test } from './test.ts';

test('the app carries the licences of its libraries, fonts, icons and places', async ({
  request,
}) => {
  const licenses = await (await request.get('/licenses.md')).text();
  for (const text of [
    /# leaflet .*BSD 2-Clause License/s,
    /# @fontsource\/roboto .*SIL OPEN FONT LICENSE/s,
    /# lucide-static .*Cole Bemis/s,
    /GeoNames.*CC BY 4.0/,
    /Istat.*CC BY 3.0 IT/,
  ]) {
    // The `s` flag lets `.*` run across lines, so a heading and its licence may stand far apart.
    expect(licenses).toMatch(text);
  }
});
