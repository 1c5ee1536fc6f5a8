import { now, setWorldTimeout } from "./clock";
import { onWorldLoaded, persistentMap, type StoredKey } from "./kept";

/** Timers that survive a restart: those that were due meanwhile ring at the next start. Each `Of` has one timer. */
export function persistentTimers<Of extends StoredKey>(part: string, ring: (of: Of) => void) {
  const times = persistentMap<Of, number>(part);

  /**
   * Starts a timer that is never cancelled, because a rollback could not start it again. It rings only if its time is still
   * stored, and after an error again at the next start.
   */
  function wait(of: Of, at: number) {
    setWorldTimeout(Math.max(0, at - now()), () => {
      if (times.get(of) !== at) return;
      times.delete(of);
      ring(of);
    });
  }

  onWorldLoaded(() => {
    for (const [of, at] of times) wait(of, at);
  });

  return {
    set(of: Of, ms: number) {
      const at = now() + ms;
      times.set(of, at);
      wait(of, at);
    },
    clear: (of: Of) => void times.delete(of),
    at: (of: Of): number | undefined => times.get(of),
  };
}
