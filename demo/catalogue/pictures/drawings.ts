/*
 * Merges the exports of all these modules into one table of drawings by name. Names must differ
 * across the modules, because a later spread replaces an earlier entry.
 */
import * as accessories from './drawings/accessories.ts';
import * as appliances from './drawings/appliances.ts';
import * as care from './drawings/care.ts';
import * as computers from './drawings/computers.ts';
import * as home from './drawings/home.ts';
import * as kitchen from './drawings/kitchen.ts';
import * as leisure from './drawings/leisure.ts';
import * as screens from './drawings/screens.ts';
import * as sound from './drawings/sound.ts';

/** Every shape that a kind of product can have. */
export const drawings = {
  ...accessories,
  ...appliances,
  ...care,
  ...computers,
  ...home,
  ...kitchen,
  ...leisure,
  ...screens,
  ...sound,
};

/**
 * Follows the table, so a newly exported drawing becomes a valid name by itself.
 */
export type DrawingName = keyof typeof drawings;
