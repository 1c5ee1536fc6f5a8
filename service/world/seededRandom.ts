/** A random generator that returns the same numbers from 0 to 1 for the same seed. */
export function seededRandom(seed: string | number) {
  let state = 2166136261;
  for (const char of `${seed}`) state = Math.imul(state ^ char.charCodeAt(0), 16777619);
  const next = () => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
  return {
    next,
    /** A whole number from `from` up to, but not including, `to`. */
    int: (from: number, to: number) => from + Math.floor(next() * (to - from)),
    pickFrom: <Item>(items: readonly Item[]) => items[Math.floor(next() * items.length)] as Item,
  };
}
