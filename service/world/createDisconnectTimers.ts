import { setWorldTimeout } from "./clock";

/** Timers for users who have lost their connection. `end` runs if a user does not return in time. */
export function createDisconnectTimers() {
  const ends = new Map<string, () => void>();
  const isBack = (who: string) => {
    ends.get(who)?.();
    ends.delete(who);
  };
  const isAway = (who: string, ms: number, end: () => void) => {
    isBack(who);
    const callOff = setWorldTimeout(ms, () => {
      ends.delete(who);
      end();
    });
    ends.set(who, callOff);
  };
  return { isAway, isBack, isMissed: (who: string) => ends.has(who) };
}
