import { setWorldTimeout } from "./clock";

/** Who has lost his line, and what ends if he stays away. Each loss has its whole time: none counts from an earlier one. */
export function disconnectTimers() {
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
