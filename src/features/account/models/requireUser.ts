import type { User } from './User';

/** How the records and lists of a shopper learn whose they are. */
export interface OwnedOptions {
  parent?: User;
}

/** Refuses a record that nobody owns: its address holds the shopper's name. */
export function requireUser(parent: User | undefined, owned: string) {
  if (!parent) throw new Error(`${owned} require user model`);
  return parent;
}
