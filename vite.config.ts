import { playwright } from '@vitest/browser-playwright';
import type { Plugin } from 'vite';
import { defineConfig } from 'vitest/config';
import { joinIcons } from './config/icons.ts';
import { writeLicenses } from './config/licenses.ts';
import { configuration } from './config/plugin.ts';
import { preloadApp } from './config/preload.ts';
import { demoShop } from './demo/plugin.ts';
import app from './package.json' with { type: 'json' };
import { findChromium } from './scripts/chromium.js';

// Also for other devices in the same network.
const address = { port: Number(process.env.PORT ?? 5173), host: true };

const libraries = `${import.meta.dirname}/src/framework/libraries`;

/** Leaves out what the requests of jQuery bring along for elements, which it doesn't touch here. */
const trimJquery: Plugin = {
  name: 'trim-jquery',
  enforce: 'pre',
  resolveId(source, importer = '') {
    const [library] = importer.match(/.*\/jquery\/src\//) ?? [];
    const isIdle = /\/(init|parseXML|prop|traversing|trigger)\.js$/.test(source);
    return library && isIdle ? `${library}core.js` : undefined;
  },
};

export default defineConfig(({ mode }) => ({
  // The phone may keep the app in any folder of its package.
  base: './',
  plugins: [
    configuration(mode),
    joinIcons(),
    writeLicenses(),
    preloadApp(),
    demoShop(),
    trimJquery,
    mode === 'test' && hideErrorOverlay,
  ],
  resolve: {
    // Backbone asks for both libraries whole, of which it needs a part: 28 kB less at the start.
    alias: [{ find: /^(jquery|underscore)$/, replacement: `${libraries}/$1.js` }],
  },
  server: address,
  preview: address,
  build: {
    // A demo build must never be shipped by mistake.
    outDir: mode === 'production' ? 'dist' : `dist-${mode}`,
    // The library for 3D models can't be had in pieces.
    chunkSizeWarningLimit: 700,
    // It would load what the page asks for anyway.
    modulePreload: { polyfill: false },
    // Some names of classes are read while the app runs. Those of functions would weigh 3 kB.
    rolldownOptions: {
      output: { minify: { mangle: { keepNames: { class: true, function: false } } } },
    },
  },
  optimizeDeps: {
    // Whatever Vite finds only when a page asks for it reloads all pages, and fails their tests.
    include: [
      ...Object.keys(app.dependencies),
      '@noble/ciphers/*.js',
      '@noble/hashes/*.js',
      'lit-html/directives/*.js',
      'three/addons/environments/RoomEnvironment.js',
      'three/addons/geometries/RoundedBoxGeometry.js',
      'three/addons/loaders/GLTFLoader.js',
      'three/addons/utils/BufferGeometryUtils.js',
    ],
    rolldownOptions: { plugins: [trimJquery] },
  },
  test: {
    include: ['{src,demo}/**/*.test.ts'],
    // As patient as a busy machine asks for.
    testTimeout: 60_000,
    expect: { poll: { timeout: 10_000 } },
    setupFiles: 'config/patience.ts',
    retry: 2, // as for the journeys
    onConsoleLog: text => !text.includes('Lit is in dev mode'),
    browser: {
      enabled: true,
      headless: true,
      screenshotFailures: false,
      provider: playwright({
        launchOptions: { executablePath: findChromium() },
        // Dialogs and notices come and go at once.
        contextOptions: { reducedMotion: 'reduce', timezoneId: 'Europe/Rome' },
      }),
      // A phone: from 600 px on, or in landscape, the app is laid out for a tablet.
      instances: [{ browser: 'chromium', viewport: { width: 390, height: 844 } }],
    },
  },
}));

/** Vite's report of a file that doesn't compile would cover the pages of all tests, not of its own. */
const hideErrorOverlay: Plugin = {
  name: 'hide-error-overlay',
  enforce: 'pre',
  // Its setting, `server.hmr.overlay`, would also let an edited file reload the pages.
  transform: (code, id) =>
    id.endsWith('vite/dist/client/client.mjs')
      ? code.replace('__HMR_ENABLE_OVERLAY__', 'false')
      : undefined,
};
