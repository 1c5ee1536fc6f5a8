/** Ends with the first of the signals. `AbortSignal.any` is missing on phones of 2023. */
export function anySignal(...signals: AbortSignal[]): AbortSignal {
  const whole = new AbortController();
  for (const signal of signals) {
    if (signal.aborted) whole.abort(signal.reason);
    else signal.addEventListener("abort", () => whole.abort(signal.reason), { once: true, signal: whole.signal });
  }
  return whole.signal;
}
