import { runnerImport } from 'vite';
import { writeSeed } from './writeSeed.js';

// The tree of categories that is packaged with the app. Run it after a change of the demo shop's
// departments: node scripts/write-categories.js
const { module } = await runnerImport('./demo/catalogue/assortment/categories.ts');
writeSeed('categories', module.categoryTree);
