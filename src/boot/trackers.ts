import { type Context, type Next, pubsub } from '#framework';
import { whenStill } from '#shell';
import type { TrackedEvent } from '../shell/analytics';
import { HEAD_START } from './loadFeature';

/** How long to wait, in ms, when the trackers' code could not be loaded. */
const PAUSE = 30_000;

/** Keeps what the shopper does until the trackers are there: they come after the first screen. */
export function wireTrackers(_context: Context, next: Next) {
  const events: TrackedEvent[] = [];
  const load = async () => {
    try {
      const { startTrackers } = await import('../features/analytics/models/startTrackers');
      startTrackers(events);
    } catch {
      setTimeout(load, PAUSE);
    }
  };
  pubsub.on('analytics', (payload, name) => events.push([name, payload]));
  whenStill(HEAD_START).then(load);
  next();
}
