import { type Context, type Next, runInSeries, type Step } from '#framework';
import { loadCode, whenStill } from '#shell';
import { features } from './features';

type FeatureName = keyof typeof features;
type Code<Name extends FeatureName> = Awaited<ReturnType<(typeof features)[Name]>>;

/** The names of those exports of a feature that are steps of a route. */
type StepName<Name extends FeatureName> = {
  [Member in keyof Code<Name>]: Code<Name>[Member] extends Step ? Member : never;
}[keyof Code<Name>];

const loads: { [Name in FeatureName]?: Promise<Code<Name>> } = {};
const codes: { [Name in FeatureName]?: Code<Name> } = {};

/** One load for all who ask: they go on in the order in which they asked. */
export function loadFeature<Name extends FeatureName>(name: Name): Promise<Code<Name>> {
  loads[name] ??= features[name]() as never;
  loads[name].then(
    code => (codes[name] = code as never),
    () => delete loads[name],
  );
  return loads[name];
}

/** Opens a screen of a feature: at once when its code is there, and then gives what was opened. */
export function showScreen<Name extends FeatureName, Screen>(
  name: Name,
  show: (code: Code<Name>) => Screen,
): Screen | undefined {
  const code = codes[name] as Code<Name> | undefined;
  if (code) return show(code);
  loadCode(() => loadFeature(name)).then(loaded => loaded && show(loaded));
}

/** How long the first screen has phone and connection for itself, in ms. */
export const HEAD_START = 2000;

/** The screens of all features open at once when their code is there. */
export async function loadAllFeatures(_context: Context, next: Next) {
  next();
  await whenStill(HEAD_START);
  for (const name of Object.keys(features) as FeatureName[]) {
    if (codes[name]) continue; // every route comes by here
    await loadFeature(name).catch(() => {}); // who opens one of its screens is told
    await whenStill();
  }
}

/** A step of a feature: `openScreen('catalogue', 'productPage')`. */
export function openScreen<Name extends FeatureName>(feature: Name, step: StepName<Name>): Step {
  return loadStep(async () => (await loadFeature(feature))[step] as Step);
}

/** A step whose code comes when its route runs. */
export function loadStep(load: () => Promise<Step>): Step {
  return async (context, next) => {
    const { params, queryParams } = context; // another route may start meanwhile
    const step = await loadCode(load);
    if (step) runInSeries([step], Object.assign(context, { params, queryParams }), next);
  };
}
