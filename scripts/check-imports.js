import { readdirSync, readFileSync } from 'node:fs';
import { posix } from 'node:path';
import { parseSync } from 'vite';

const features = `account profile catalogue loyalty stores cart
  product checkout orders home engagement analytics`.split(/\s+/);

// Imports point one way: each level knows only those above it, and each feature only those before
// it. `import()` also loads the screens of later features, but nothing of a lower line. What runs at
// the start has to load all features so, but for one.
const levels = [
  ['platform'],
  ['framework'],
  ['shell'],
  ['models'], // those of every feature, with its `controllers/load...`
  ['buttons'],
  features,
  ['examples'],
  ['boot'], // also whatever lies directly in `src`
];

/** Part of the start itself: no first screen can do without its search. */
const startFeature = 'catalogue';

/** @typedef {{ file: string, line: number, path: string, isDynamic: boolean }} Import */

const imports = [...listFiles('src'), ...listFiles('demo')].flatMap(findImports);
const problems = imports.flatMap(found => {
  const advice = advise(found);
  return advice ? `${found.file}:${found.line} ${advice}` : [];
});
for (const problem of problems) console.error(problem);
process.exitCode = problems.length > 0 ? 1 : 0;

/** @param {Import} found */
function advise({ file, path, isDynamic }) {
  if (file.startsWith('demo/')) {
    return 'The demo takes only types from src: write "import type".';
  }
  const from = placeOf(file);
  const to = placeOf(path);
  if (levelOf(from) < levelOf(to)) {
    return `${from} can't know ${to}: use context, an event, a route or the table of screens.`;
  }
  if (to === 'models') {
    return reaches(path, file) && 'These models form a circle: write "import type" for the owner.';
  }
  if (from === to || from === 'examples') return;
  const isTooEarly =
    (features.includes(from) && features.indexOf(from) < features.indexOf(to)) ||
    (features.includes(to) && to !== startFeature && reaches('src/main', file));
  if (isTooEarly && !isDynamic) {
    return `${from} loads ${to} when it is needed: write "import()".`;
  }
  // A style sheet comes alone, and so does what few need of the levels below: through the front door
  // they would bring the folder's code along.
  const comesAlone = path.endsWith('.css') || (isDynamic && !features.includes(to));
  if (path !== `src/${to}` && !comesAlone) {
    return `Import the folder ${to} itself, not a file inside it, or write "import type".`;
  }
}

/**
 * Whether a file needs the other one to begin with.
 * @param {string} path
 * @param {string} other
 * @param {Set<string>} seen
 * @returns {boolean}
 */
function reaches(path, other, seen = new Set()) {
  const file = `${path}.ts`;
  if (file === other) return true;
  if (seen.has(file)) return false;
  seen.add(file);
  return imports.some(
    found => found.file === file && !found.isDynamic && reaches(found.path, other, seen),
  );
}

/** @param {string} place */
function levelOf(place) {
  return levels.findIndex(level => level.includes(place));
}

/** @param {string} path */
function placeOf(path) {
  const folder = path.split('/')[1] ?? '';
  if (levelOf(folder) < 0) return 'boot';
  const isModel = /^src\/\w+\/(models\/|controllers\/load)/.test(path);
  return isModel && features.includes(folder) ? 'models' : folder;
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
 * What a file imports from `src`, types left out.
 * @param {string} file
 * @returns {Import[]}
 */
function findImports(file) {
  const source = readFileSync(file, 'utf8');
  const { staticImports, staticExports, dynamicImports } = parseSync(file, source).module;
  const isValue = (/** @type {{ isType: boolean }} */ entry) => !entry.isType;
  const requests = [
    ...staticImports.filter(({ entries }) => entries.length === 0 || entries.some(isValue)),
    ...staticExports.flatMap(({ entries }) => entries.filter(isValue)),
    ...dynamicImports,
  ];
  return requests.flatMap(request => {
    if (!request.moduleRequest) return [];
    const { start, end } = request.moduleRequest;
    const address = source.slice(start + 1, end - 1);
    const path = posix.join(posix.dirname(file), address);
    if (!address.startsWith('.') || !path.startsWith('src/')) return [];
    const line = source.slice(0, start).split('\n').length;
    return { file, line, path, isDynamic: dynamicImports.some(found => found === request) };
  });
}
