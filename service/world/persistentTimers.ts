import { now, setWorldTimeout } from "./clock";
import { onWorldLoaded, persistentMap, type StoredKey, transaction } from "./kept";

/** Timers that outlive the service: what was due while it was away rings at its start. Each `Of` has one time. */
export function persistentTimers<Of extends StoredKey>(part: string, ring: (of: Of) => void) {
  const times = persistentMap<Of, number>(part);

  /**
   * No timer is ever cancelled, since an answer that is taken back could not begin it anew. It rings if its time still stands,
   * and after an error once more at the next start.
   */
  function wait(of: Of, at: number) {
    const end = () => {
      if (times.get(of) !== at) return;
      times.delete(of);
      ring(of);
    };
    setWorldTimeout(Math.max(0, at - now()), () => transaction(end));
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
