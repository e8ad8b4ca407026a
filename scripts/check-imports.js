import { readdirSync, readFileSync } from 'node:fs';
import { posix } from 'node:path';
import { parseSync } from 'vite';
import app from '../package.json' with { type: 'json' };

/** A new feature joins this list behind all those whose screens it knows. */
const features = `account profile catalogue loyalty stores cart
  product checkout orders home engagement analytics`.split(/\s+/);

// Imports point one way: each level knows only those above it, and each feature only those before
// it. `import()` also loads the screens of later features, but nothing of a lower line. What runs at
// the start has to load all features so, but for one.
const levels = [
  ['platform'],
  ['framework'],
  ['shell'],
  ['models'], // those of every feature
  ['buttons'],
  features,
  ['examples'],
  ['boot'], // also whatever lies directly in `src`
];

/** Part of the start itself: no first screen can do without its search. */
const startFeature = 'catalogue';

/** The names of the lower levels' front doors, such as "#shell", with their folders. */
const doors = new Map(
  Object.entries(app.imports).map(([name, file]) => [name, posix.join(posix.dirname(file))]),
);

/**
 * `address` is what the file says, `path` where that leads, without the ending.
 * @typedef {{ file: string, line: number, address: string, path: string, isDynamic: boolean }} Import
 */

const imports = [...listFiles('src'), ...listFiles('demo')].flatMap(findImports);
const problems = imports.flatMap(found => {
  const advice = advise(found);
  return advice ? `${found.file}:${found.line} ${advice}` : [];
});
for (const problem of problems) console.error(problem);
process.exitCode = problems.length > 0 ? 1 : 0;

/** @param {Import} found */
function advise({ file, address, path, isDynamic }) {
  if (file.startsWith('demo/')) {
    return 'The demo takes only types from src: write "import type".';
  }
  const from = placeOf(file);
  const to = placeOf(path);
  const unknown = [from, to].find(place => levelOf(place) < 0);
  if (unknown) return `${unknown} is unknown: add this feature to the list in check-imports.js.`;
  if (levelOf(from) < levelOf(to)) {
    return `${from} can't know ${to}: use context, an event, a route or the table of screens.`;
  }
  if (!isDynamic && reaches(path, file)) {
    return 'These files form a circle: write "import type", or tell the owner by an event.';
  }
  if (to === 'models') return;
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
  const door = features.includes(to) ? `src/features/${to}` : `src/${to}`;
  if (path !== door) {
    if (comesAlone) return;
    return `Import the folder ${to} itself, not a file inside it, or write "import type".`;
  }
  if (doors.has(`#${to}`) && address !== `#${to}`) return `Write "#${to}".`;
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

/**
 * The level or the feature that a file belongs to.
 * @param {string} path
 */
function placeOf(path) {
  const [, folder = '', ...rest] = path.split('/');
  if (folder !== 'features') return rest.length > 0 || levelOf(folder) >= 0 ? folder : 'boot';
  const [feature = '', part] = rest;
  return part === 'models' && features.includes(feature) ? 'models' : feature;
}

/**
 * Tests and their fixtures are no part of the app and may import what they like.
 * @param {string} folder
 */
function listFiles(folder) {
  return readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .map(file => `${folder}/${file.replaceAll('\\', '/')}`)
    .filter(file => file.endsWith('.ts') && !/(\.test|\.d|Fixture)\.ts$/.test(file));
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
    const path = doors.get(address) ?? posix.join(posix.dirname(file), address);
    const isOurs = doors.has(address) || address.startsWith('.');
    if (!isOurs || !path.startsWith('src/')) return [];
    const line = source.slice(0, start).split('\n').length;
    const isDynamic = dynamicImports.some(found => found === request);
    return { file, line, address, path, isDynamic };
  });
}
