interface Wait {
  at: number;
  act(): unknown;
  timer?: NodeJS.Timeout;
}

const waits = new Set<Wait>();
const longest = 2 ** 31 - 1; // Node.js fires longer timers at once
let ahead = 0;

/** The world's time in milliseconds. Everything here reads it, so that tests can shift it. */
export const now = () => Date.now() + ahead;
/** The same in whole seconds, as clients count it. */
export const unixNow = () => Math.floor(now() / 1000);

/**
 * Acts once the world's time got there, also when a shift brings it there. One who stumbles ends nobody else's day.
 * Gives the way to call it off.
 */
export function setWorldTimeout(ms: number, act: () => unknown): () => void {
  const wait: Wait = { at: now() + ms, act };
  waits.add(wait);
  arm(wait);
  return () => {
    clearTimeout(wait.timer);
    waits.delete(wait);
  };
}

/** What falls into the skipped time happens now, in its order. */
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
      try {
        wait.act();
      } catch (error) {
        console.error(error);
      }
    },
    Math.min(Math.max(0, wait.at - now()), longest),
  );
}
