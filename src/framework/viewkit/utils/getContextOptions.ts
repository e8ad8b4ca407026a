import { context } from '../../context';

declare module '../../context' {
  interface Context {
    /** The app's default options for kit classes, by the name of the class. */
    uikit: Record<string, object>;
  }
}

/** What the app sets for a kit class, over the class's own defaults. */
export function getContextOptions(className: string): object {
  return context.uikit?.[className] ?? {};
}
