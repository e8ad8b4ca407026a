import { writeFileSync } from 'node:fs';
import { runnerImport } from 'vite';

// What the demo shop knows of Italy: where its towns are and what its maps show. Run it when the
// packages that tell it have news: node scripts/write-geography.js
const { module: towns } = await runnerImport('./scripts/geography/towns.ts');
const allTowns = towns.listTowns();

write('chain/towns', towns.chooseLargeTowns(allTowns));

/**
 * @param {string} name
 * @param {object[]} records written with a line each
 */
function write(name, records) {
  const lines = records.map(record => JSON.stringify(record)).join(',\n');
  writeFileSync(`demo/stores/${name}.json`, `[\n${lines}\n]\n`);
}
