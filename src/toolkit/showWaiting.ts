import { lastTapped, noteWork } from "./pressable";
import { stack } from "./stack";

/** By then a menu has gone with the row that was tapped in it. */
const patience = 300;

/**
 * Begins what a tap wants, and shows that it works until that ends: its control breathes. Where that has gone, as a menu's row has,
 * a line runs under the phone's clock; not on what opens meanwhile, which shows by itself how far it is.
 */
export function showWaiting<Work>(begin: () => Work): Work {
  const [control, { top }] = [lastTapped(), stack];
  const work = begin();
  if (!control) return work; // nobody has tapped yet
  const begun = setTimeout(noteWork); // what is done at once may be turned back at once
  let sign: HTMLElement | null | undefined;
  const timer = setTimeout(() => {
    const place = control.isConnected ? control : document.getElementById(`layer${top?.id}`);
    const isShown = place?.dataset.waits ?? place?.querySelector("[data-waits]"); // by what waits for this one
    if (place && !isShown) (sign = place).dataset.waits = `${timer}`;
  }, patience);
  const end = () => {
    clearTimeout(begun);
    clearTimeout(timer);
    if (sign?.dataset.waits === `${timer}`) delete sign.dataset.waits; // a tap on something else ends it, too
  };
  Promise.resolve(work).then(end, end);
  return work;
}
