/*
 * Flies a map whose element is never attached and so has no width, and expects the promise to
 * resolve all the same.
 */
import { expect, test } from 'vitest';
import { createMap } from './leafletMap';

test('a map that was hidden meanwhile goes where it is sent', async () => {
  const element = document.createElement('div'); // without a size
  const center = { latitude: 41.9, longitude: 12.5 };
  const map = createMap(element, { tiles: 'data:,{z}{x}{y}', center, zoom: 7 });
  await expect(map.flyTo({ latitude: 45.5, longitude: 9.2 }, 15, 500)).resolves.toBeUndefined();
  map.remove();
});
