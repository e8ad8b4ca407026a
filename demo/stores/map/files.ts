/** Large files that only maps need: to be imported when there is one to draw. */
export { default as outlines } from '../data/outlines.json' with { type: 'json' };
export { default as roads } from '../data/roads.json' with { type: 'json' };
export { default as towns } from '../data/towns.json' with { type: 'json' };
