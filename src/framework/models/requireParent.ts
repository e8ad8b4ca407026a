/** Refuses a list that nobody owns: its address begins with that of its owner. */
export function requireParent<Owner>(parent: Owner | undefined, list: object) {
  if (!parent)
    throw new Error(`Cannot initialize ${list.constructor.name} without a parent option`);
  return parent;
}
