/*
 * Requests maps from the shop without a network and parses the SVG, so that the tests can look at
 * labels and sizes. Tiles are compared by the names along their common edge, a single picture by
 * its frame, pin and first label, impossible tiles by their status.
 */
import { expect, test } from 'vitest';
import { shop } from '../server.ts';

async function draw(path: string) {
  const response = await shop.request(`/services/maps${path}`);
  return new DOMParser().parseFromString(await response.text(), 'image/svg+xml');
}

/** What stands near the edge between two tiles, with its distance from the edge. */
function listNames(tile: Document, edge: number) {
  return [...tile.querySelectorAll('text')]
    .map(text => [text.textContent, Math.round(Number(text.getAttribute('x')) - edge)] as const)
    .filter(([, distance]) => Math.abs(distance) < 20)
    .sort();
}

test.each([8, 10, 12])('the tiles of zoom %i fit together', async zoom => {
  // From Turin to Milan and beyond.
  const [first, last] = [0.5214, 0.5271].map(share => Math.floor(share * 2 ** zoom)) as [
    number,
    number,
  ];
  const row = Math.floor(0.3578 * 2 ** zoom);
  // One tile more than from first to last: at zoom 8 these are 133 and 134, so 133, 134 and 135
  // are drawn.
  const tiles = await Promise.all(
    Array.from({ length: last - first + 2 }, (_tile, place) =>
      draw(`/tiles/${zoom}/${first + place}/${row}.png`),
    ),
  );
  // Without the first tile, place is the index of the left neighbour, whose edge at 256 is this
  // tile's edge at 0.
  const names = tiles.slice(1).map((tile, place) => {
    const neighbour = listNames(tiles[place]!, 256);
    expect(listNames(tile, 0)).toEqual(neighbour);
    return neighbour;
  });
  // Two empty lists are equal too, so some name must have turned up.
  expect(names.flat().length).toBeGreaterThan(0);
});

test('draws the surroundings of a store, with a pin in the middle', async () => {
  const query = new URLSearchParams({
    center: '45.46427,9.18951',
    markers: 'icon:https://shop.example/pin.png|45.46427,9.18951',
    zoom: '15',
    size: '600x300',
  });
  const picture = await draw(`/picture?${query}`);
  expect(picture.documentElement.getAttribute('viewBox')).toBe('0 0 600 300');
  expect(picture.querySelector('[transform="translate(300 150)"]')).not.toBeNull();
  expect(picture.querySelector('text')!.textContent).toMatch(/^Vial?e? /);
});

test('there is no map beyond the earth', async () => {
  // At zoom 5 the rows end at 31, "a" is no number, and the service stops at zoom 20.
  for (const path of ['/tiles/5/0/32.png', '/tiles/5/a/1.png', '/tiles/40/1/1.png']) {
    expect((await shop.request(`/services/maps${path}`)).status).toBe(404);
  }
});
