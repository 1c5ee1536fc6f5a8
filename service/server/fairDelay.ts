/**
 * Limits the processing time of each user, over all of his connections. Adds `ms` to his time, and returns how long he must
 * wait if that is more than `ahead` milliseconds beyond the real time.
 */
export function fairDelay(ahead: number) {
  const untils = new WeakMap<object, number>();
  return (who: object, ms: number): number => {
    const now = performance.now();
    const until = Math.max(now, untils.get(who) ?? 0) + ms;
    untils.set(who, until);
    return Math.max(0, until - now - ahead);
  };
}
