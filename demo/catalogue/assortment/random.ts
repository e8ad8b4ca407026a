/** Draws lots that come out the same at every start: the text it begins with decides them. */
export function createRandom(seed: string) {
  let state = 2166136261;
  for (const letter of seed) state = Math.imul(state ^ letter.charCodeAt(0), 16777619);

  /** From 0 up to, but never, 1. */
  function draw() {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  }

  return {
    draw,
    /** True in this share of all cases. */
    chance: (share: number) => draw() < share,
    pick: <Item>(list: readonly Item[]) => list[Math.floor(draw() * list.length)]!,
  };
}

export type Random = ReturnType<typeof createRandom>;
