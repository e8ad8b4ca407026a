import { writeFileSync } from 'node:fs';
import { runnerImport } from 'vite';

// The tree of categories that is packaged with the app, for its first start. Run it after a change
// of the demo shop's departments: node scripts/write-categories.js
const path = 'assets/data/categories.json';
const { module } = await runnerImport('./demo/catalogue/assortment/categories.ts');
const file = {
  options: { created: new Date().toISOString(), ttl: null, defaultAssetsPath: path },
  models: module.categoryTree,
};
writeFileSync(`public/${path}`, `${JSON.stringify(file, null, 2)}\n`);
