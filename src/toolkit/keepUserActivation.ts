const longest = 1000;
const step = 40;

/**
 * Awaits what a tap has asked for, so that the tap still counts after it: WebKit lets a page open a window only out of a tap,
 * or out of timers that it has set for within a second, and takes the end of a request for neither.
 */
export function keepUserActivation<Value>(work: Promise<Value>): Promise<Value> {
  const end = performance.now() + longest - step;
  return new Promise((done) => {
    let isReady = false;
    const settle = () => isReady && done(work);
    for (let ms = step; ms <= longest; ms += step) setTimeout(settle, ms);
    const note = () => {
      isReady = true;
      if (performance.now() > end) settle();
    };
    work.then(note, note);
  });
}
