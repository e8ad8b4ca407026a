import { runnerImport } from 'vite';
import { writeSeed } from './writeSeed.js';

// The stores and provinces that are packaged with the app. Run it after a change of the demo shop's
// own: node scripts/write-stores.js
const { module } = await runnerImport('./demo/stores/locator.ts');
writeSeed('stores', module.lists.stores);
writeSeed('districts', module.lists.districts);
