import { ask, type Context, type Next } from '#framework';
import { PrudSysSession, PrudSysTracker } from '../models/PrudSysTracker';

const settingsKey = 'prudsysSessionId';

/**
 * Lets the engine for recommendations know this device again. Agreed name, like the next one: both
 * steps are in no chain, and the engine hears nothing of the shopper.
 */
export async function retrieveOrCreateSessionId(context: Context, next: Next) {
  const { settings } = context;
  context.prudSys = { sessionId: settings.get<string>(settingsKey) ?? null };
  if (!context.prudSys.sessionId) {
    const session = new PrudSysSession();
    await ask(handlers => session.fetch(handlers)).catch(() => {}); // the shop does without
    context.prudSys.sessionId = session.get('value') ?? null;
    settings.set(settingsKey, context.prudSys.sessionId);
  }
  next();
}

export function initializeTracker({ prudSys }: Context, next: Next) {
  if (prudSys) prudSys.tracker = new PrudSysTracker();
  next();
}
