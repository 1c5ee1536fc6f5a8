import type { SafePromise } from "./SafePromise";

/**
 * Source of a worker with timers that stay exact in a background tab, where a browser slows
 * those of a page down to one a minute. If the whole page is suspended, they fire when it wakes.
 */
const source = `const timers = new Map();
onmessage = ({ data: [id, ms] }) => {
  clearTimeout(timers.get(id));
  if (ms === undefined) timers.delete(id);
  else timers.set(id, setTimeout(() => (timers.delete(id), postMessage(id)), ms));
};`;

const waiting = new Map<number, () => void>();
let count = 0;
let clock: Worker | undefined;

function fire(id: number) {
  const callback = waiting.get(id);
  waiting.delete(id);
  try {
    callback?.();
  } catch (error) {
    reportError(error);
  }
}

function start() {
  clock = new Worker(URL.createObjectURL(new Blob([source], { type: "text/javascript" })));
  clock.onmessage = ({ data }) => fire(data);
  return clock;
}

/** One-shot timers with handles that count up from 1. */
export const JsTimer = {
  setTimeout(callback: () => void, ms: number): number {
    const id = ++count;
    waiting.set(id, callback);
    if (globalThis.Worker) (clock ?? start()).postMessage([id, ms]);
    else setTimeout(() => fire(id), ms);
    return id;
  },

  /** Returns whether the timer was still pending. */
  clearTimeout(id: number | undefined): boolean {
    if (id === undefined || !waiting.delete(id)) return false;
    clock?.postMessage([id]);
    return true;
  },
};

/** Resolves after `ms`, or rejects with the signal's reason if `life` ends first. */
export const sleep = (ms: number, life?: AbortSignal) =>
  new Promise<void>((done, stop) => {
    life?.throwIfAborted();
    const end = () => {
      JsTimer.clearTimeout(timer);
      stop(life?.reason);
    };
    const timer = JsTimer.setTimeout(() => {
      life?.removeEventListener("abort", end);
      done();
    }, ms);
    life?.addEventListener("abort", end, { once: true });
  });

/** Calls `act` once, unless `life` ends before. */
export const runAfter = (ms: number, life: AbortSignal, act: () => unknown) => void sleep(ms, life).then(act, () => {});

/**
 * Throttles `act`: the first call runs it at once. Calls during
 * a run, or in the pause after it, are joined into the next run.
 */
export function throttleAsync(ms: number, life: AbortSignal, act: () => PromiseLike<unknown>): () => SafePromise {
  let wanted = false;
  let running = false;
  return async () => {
    wanted = true;
    if (running) return;
    running = true;
    while (wanted && !life.aborted) {
      wanted = false;
      try {
        await act();
      } catch (error) {
        reportError(error);
      }
      await sleep(ms, life).catch(() => {});
    }
    running = false;
  };
}

/** Calls `act` repeatedly until `life` ends, also after a failure. Pauses before each call. */
export function runEvery(ms: number, life: AbortSignal, act: () => unknown) {
  const round = async () => {
    while (!life.aborted) {
      await sleep(ms, life);
      await Promise.resolve()
        .then(act)
        .catch((error) => life.aborted || reportError(error));
    }
  };
  round().catch(() => {}); // `sleep` rejects when `life` ends
}
