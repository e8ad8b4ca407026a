import { defineConfig } from '@playwright/test';
import { findChromium } from './scripts/chromium.js';

const address = `http://localhost:${process.env.JOURNEYS_PORT}`;

/** Whole journeys through the app as it is built, with the demo shop behind it. */
export default defineConfig({
  testDir: 'journeys',
  testMatch: '*.test.ts',
  fullyParallel: true,
  retries: 2, // a test that needs it is listed as flaky: find out why
  // As patient as a busy machine asks for.
  timeout: 90_000,
  expect: { timeout: 15_000 },
  webServer: {
    command: 'vite build --mode demo && vite preview --mode demo',
    // Any free port: the server prints it, and the tests read it from JOURNEYS_PORT.
    env: { PORT: '0', FORCE_COLOR: '0' },
    wait: { stdout: /localhost:(?<journeys_port>\d+)/ },
  },
  use: {
    baseURL: address,
    // Of shoppers who know the app: they have seen its first slides and chosen their cookies.
    storageState: {
      cookies: [],
      origins: [
        {
          origin: address,
          localStorage: [
            { name: 'app:init', value: 'true' },
            { name: 'demo:consent', value: '{"C0004":0}' },
          ],
        },
      ],
    },
    launchOptions: { executablePath: findChromium() },
    contextOptions: { reducedMotion: 'reduce' },
    viewport: { width: 390, height: 844 },
    isMobile: true,
    hasTouch: true,
    locale: 'it-IT',
    timezoneId: 'Europe/Rome',
    trace: 'retain-on-failure',
  },
});
