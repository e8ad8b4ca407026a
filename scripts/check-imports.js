import { readdirSync, readFileSync } from 'node:fs';
import { posix } from 'node:path';
import { parseSync } from 'vite';

// Imports point one way: each line knows only the lines above it. Features know one another, but
// form no circles. Whatever lies directly in `src` counts as boot.
const table = [
  'platform',
  'framework',
  'shell',
  'examples',
  'account catalogue stores cart product profile loyalty checkout orders home engagement analytics',
  'boot',
].map(line => line.split(' '));

/** @typedef {{ place: string, from: string, to: string, isFrontDoor: boolean }} Import */

const imports = [...listFiles('src'), ...listFiles('demo')].flatMap(findImports);
const problems = imports.flatMap(({ place, ...found }) => {
  const advice = advise(found);
  return advice ? `${place} ${advice}` : [];
});
for (const problem of problems) console.error(problem);
process.exitCode = problems.length > 0 ? 1 : 0;

/** @param {Omit<Import, 'place'>} found */
function advise({ from, to, isFrontDoor }) {
  if (from === 'demo') {
    return 'The demo takes only types from src: write "import type".';
  }
  if (levelOf(from) < levelOf(to)) {
    return `${from} can't know ${to}: use context, an event or a route instead.`;
  }
  // Examples show single parts of the kit, and are left out of the real app.
  if (!isFrontDoor && from !== 'examples') {
    return `Import the folder ${to} itself, not a file inside it, or write "import type".`;
  }
  if (levelOf(from) === levelOf(to) && reaches(to, from)) {
    return `${from} and ${to} form a circle: use context, an event or a route instead.`;
  }
}

/**
 * @param {string} from
 * @param {string} to
 * @param {Set<string>} seen
 * @returns {boolean}
 */
function reaches(from, to, seen = new Set()) {
  if (from === to) return true;
  if (seen.has(from)) return false;
  seen.add(from);
  return imports.some(found => found.from === from && reaches(found.to, to, seen));
}

/** @param {string} folder */
function levelOf(folder) {
  return table.findIndex(line => line.includes(folder));
}

/**
 * Tests are no part of the app and may import what they like.
 * @param {string} folder
 */
function listFiles(folder) {
  return readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .map(file => `${folder}/${file.replaceAll('\\', '/')}`)
    .filter(file => file.endsWith('.ts') && !/\.(test|d)\.ts$/.test(file));
}

/**
 * What a file imports from other folders of `src`, types left out.
 * @param {string} file
 * @returns {Import[]}
 */
function findImports(file) {
  const source = readFileSync(file, 'utf8');
  const { staticImports, staticExports, dynamicImports } = parseSync(file, source).module;
  const requests = [
    ...staticImports.filter(({ entries }) => entries.length === 0 || entries.some(isValue)),
    ...staticExports.flatMap(({ entries }) => entries.filter(isValue)),
    ...dynamicImports,
  ].flatMap(({ moduleRequest }) => moduleRequest ?? []);

  const from = folderOf(file);
  return requests.flatMap(({ start, end }) => {
    const address = source.slice(start + 1, end - 1);
    const path = posix.join(posix.dirname(file), address);
    const to = folderOf(path);
    if (!address.startsWith('.') || !path.startsWith('src/') || to === from) return [];

    const line = source.slice(0, start).split('\n').length;
    // A style sheet comes alone: through the front door it would bring the folder's code along.
    const isFrontDoor = path === `src/${to}` || path.endsWith('.css');
    return { place: `${file}:${line}`, from, to, isFrontDoor };
  });
}

/** @param {{ isType: boolean }} entry */
function isValue(entry) {
  return !entry.isType;
}

/** @param {string} path */
function folderOf(path) {
  const [root, folder = ''] = path.split('/');
  if (root === 'demo') return 'demo';
  return levelOf(folder) < 0 ? 'boot' : folder;
}
