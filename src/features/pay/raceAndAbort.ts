/*
 * Runs several waits under one shared signal, so that the first to settle, or the end of `life`,
 * stops them all.
 */
import { anySignal } from "../../toolkit/anySignal";

/** Returns the first result, and aborts the other waits. */
export async function raceAndAbort<Value>(life: AbortSignal, ...waits: ((own: AbortSignal) => Promise<Value>)[]): Promise<Value> {
  life.throwIfAborted();
  const end = new AbortController();
  const own = anySignal(life, end.signal);
  // Ends the race when `life` aborts, even if a wait ignores its signal.
  const ended = new Promise<never>((_, stop) => own.addEventListener("abort", () => stop(own.reason), { once: true }));
  try {
    return await Promise.race([ended, ...waits.map((wait) => wait(own))]);
  } finally {
    // This rejects `ended` too, but `Promise.race` already handles that promise.
    end.abort();
  }
}
