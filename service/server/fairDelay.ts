/**
 * Everybody has his share of the time, and may be so many milliseconds ahead of it. Gives how long he rests now that he took so
 * much more, on all of his lines together.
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
