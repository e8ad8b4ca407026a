import { vi } from 'vitest';

// A busy machine may take seconds for what comes at once on a quiet one.
const { waitFor } = vi;
vi.waitFor = (callback, options) =>
  waitFor(callback, typeof options === 'number' ? options : { timeout: 10_000, ...options });
