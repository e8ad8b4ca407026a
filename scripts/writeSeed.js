import { writeFileSync } from 'node:fs';

/**
 * Writes a list that is packaged with the app, for its first start, in the form in which the app
 * keeps the answers of the server. The same answer gives the same file.
 * @param {string} name
 * @param {object} answer
 */
export function writeSeed(name, answer) {
  const path = `assets/data/${name}.json`;
  const options = { created: '2026-01-01T00:00:00.000Z', ttl: null, defaultAssetsPath: path };
  const text = JSON.stringify({ options, models: answer });
  // A line for each record: short, and a change of one shows as such.
  writeFileSync(`public/${path}`, `${text.replace(/,(?=\{"(code|id)")/g, ',\n')}\n`);
}
