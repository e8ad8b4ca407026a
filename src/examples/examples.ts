/*
 * Collects the objects that the example modules export, sorts them by title and splits them by
 * whether they have `create` or `open`.
 */
import type { Example, ScreenExample } from './Example';

/**
 * Example.ts itself doesn't match: after the first capital, "Example.ts" must still follow in
 * full.
 */
const files = import.meta.glob<Record<string, unknown>>('./[A-Z]*Example.ts', { eager: true });
const all = Object.values(files)
  .flatMap(file => Object.values(file))
  .filter(value => typeof value === 'object') as (Example | ScreenExample)[];
all.sort((a, b) => a.title.localeCompare(b.title));

export const examples = all.filter(example => 'create' in example);
export const screenExamples = all.filter(example => 'open' in example);
