import { lastTapped, noteWork } from "./pressable";
import { stack } from "./stack";

/** Milliseconds until the control pulses. By then a tapped menu has closed, so that its row does not pulse. */
const patience = 300;

/**
 * Starts the work of a tap, and lets its control pulse until that ends. If the
 * control has gone, as the row of a menu has, a line runs under the status bar
 * instead. Screens that open meanwhile get none, as they show their own progress.
 */
export function runWithPulse<Work>(begin: () => Work): Work {
  const [control, { top }] = [lastTapped(), stack];
  const work = begin();
  if (!control) return work; // nobody has tapped yet
  const begun = setTimeout(noteWork); // blocks a quick second tap, but only if the work takes time
  let sign: HTMLElement | null | undefined;
  const timer = setTimeout(() => {
    const place = control.isConnected ? control : document.getElementById(`layer${top?.id}`);
    const isShown = place?.dataset.waits ?? place?.querySelector("[data-waits]"); // the control may already pulse for other work
    if (place && !isShown) (sign = place).dataset.waits = `${timer}`;
  }, patience);
  const end = () => {
    clearTimeout(begun);
    clearTimeout(timer);
    if (sign?.dataset.waits === `${timer}`) delete sign.dataset.waits; // a tap elsewhere may have ended the pulse already
  };
  Promise.resolve(work).then(end, end);
  return work;
}
