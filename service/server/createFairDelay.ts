/**
 * Limits the processing time of each user, over all of his connections. The returned function adds `ms` to it, and returns
 * the delay if he is more than `ahead` milliseconds ahead of the clock.
 */
export function createFairDelay(ahead: number) {
  const untils = new WeakMap<object, number>();
  return (who: object, ms: number): number => {
    const now = performance.now();
    const until = Math.max(now, untils.get(who) ?? 0) + ms;
    untils.set(who, until);
    return Math.max(0, until - now - ahead);
  };
}
