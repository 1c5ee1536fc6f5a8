/** The longest delay at which a timer still counts as part of the tap, and the time between timers, in milliseconds. */
const maxDelay = 1000;
const step = 40;

/**
 * Awaits a request so that the tap before it still counts. Safari opens a window only from a
 * tap, or from timers that it has set for within a second, but not from the end of a request.
 */
export function keepUserActivation<Value>(work: Promise<Value>): Promise<Value> {
  const end = performance.now() + maxDelay - step;
  return new Promise((done) => {
    let isReady = false;
    const settle = () => isReady && done(work);
    for (let ms = step; ms <= maxDelay; ms += step) setTimeout(settle, ms);
    const note = () => {
      isReady = true;
      if (performance.now() > end) settle();
    };
    work.then(note, note);
  });
}
