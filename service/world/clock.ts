import { tryTransaction } from "./kept";

interface Wait {
  at: number;
  act(): unknown;
  timer?: NodeJS.Timeout;
}

const waits = new Set<Wait>();
const maxDelay = 2 ** 31 - 1; // in milliseconds; Node.js fires longer timers immediately
let ahead = 0;

/** The world's time in milliseconds. The service always uses it, so that tests can shift the clock. */
export const now = () => Date.now() + ahead;
/** The world's time in whole seconds, as clients use it. */
export const unixNow = () => Math.floor(now() / 1000);

/** Calls `tryTransaction(act)` after `ms` on the world's clock. Returns a function that cancels it. */
export function setWorldTimeout(ms: number, act: () => unknown): () => void {
  const wait: Wait = { at: now() + ms, act };
  waits.add(wait);
  arm(wait);
  return () => {
    clearTimeout(wait.timer);
    waits.delete(wait);
  };
}

/** Moves the clock, back if `ms` is negative. Timers that become due run now, in their order. */
export function shiftClock(ms: number) {
  ahead += ms;
  for (const wait of [...waits].sort((a, b) => a.at - b.at)) {
    clearTimeout(wait.timer);
    arm(wait);
  }
}

function arm(wait: Wait) {
  wait.timer = setTimeout(
    () => {
      if (now() < wait.at) return arm(wait);
      waits.delete(wait);
      tryTransaction(wait.act);
    },
    Math.min(Math.max(0, wait.at - now()), maxDelay),
  );
}
