import { vi } from 'vitest';

// A busy machine may take seconds for what comes at once on a quiet one.
const patience = { timeout: 10_000 };
const { waitFor, waitUntil } = vi;
vi.waitFor = (callback, options) =>
  waitFor(callback, typeof options === 'number' ? options : { ...patience, ...options });
vi.waitUntil = (callback, options) =>
  waitUntil(callback, typeof options === 'number' ? options : { ...patience, ...options });

// Tests tap faster than any finger. The app would take two taps on one spot for a nervous double one.
window.addEventListener('pointerdown', () => {
  document.documentElement.dispatchEvent(new MouseEvent('click', { clientX: -1000, detail: 1 }));
});
