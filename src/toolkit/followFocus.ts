import { headingSelector, initialFocusOf } from "./useFocus";

/** Elements that may get the focus. No text fields, as the keyboard of a phone would come up unasked. */
const controls = 'button:enabled, a[href], [tabindex="0"]';

function beginOf(part: Element) {
  if (part.matches(controls)) return part as HTMLElement;
  const heading = part.matches(headingSelector) ? part : part.querySelector(headingSelector);
  if (heading instanceof HTMLElement) heading.tabIndex = -1;
  return (heading ?? part.querySelector(controls)) as HTMLElement | null;
}

/** The first control or heading that now stands where an element was removed. */
function successorAt({ target, previousSibling }: MutationRecord) {
  const isHere = previousSibling?.parentNode === target;
  let at = isHere ? (previousSibling as Node).nextSibling : target.firstChild;
  for (; at; at = at.nextSibling) {
    const found = at instanceof Element && !at.closest("[inert], [hidden]") && beginOf(at);
    if (found) return found;
  }
  return undefined;
}

/**
 * Moves the focus on when a press replaces the focused control, as the browser then loses it and a screen
 * reader would begin at the top again. What took its place gets the focus, or else the beginning of the page.
 */
export function followFocus(frame: HTMLElement, signal: AbortSignal) {
  let held: Node | null = document.activeElement;
  frame.addEventListener("focusin", ({ target }) => (held = target as Node), { signal });
  // a held Enter must not press the next control, too
  const pressOnce = (event: KeyboardEvent) =>
    event.repeat && event.key === "Enter" && (event.target as Element).matches("button, a") && event.preventDefault();
  frame.addEventListener("keydown", pressOnce, { signal });
  const begin = () => {
    const layer = frame.querySelector<HTMLElement>("[data-kind][data-place]:not([inert])");
    if (layer) initialFocusOf(layer).focus({ preventScroll: true });
  };
  const changes = new MutationObserver((records) => {
    const { activeElement: at, body } = document;
    if (at instanceof HTMLElement && at.dataset.kind === "page") return begin(); // the page itself has the focus until its heading is there
    if (!held || (at && at !== body)) return;
    let lost: Node = held;
    let place: MutationRecord | undefined;
    for (const record of records) {
      if (![...record.removedNodes].some((node) => node.contains(lost))) continue;
      place = record;
      lost = record.target;
    }
    if (!place) return; // nothing was removed: the user has only closed the keyboard
    const next = held.isConnected ? (held as HTMLElement) : successorAt(place);
    next ? next.focus({ preventScroll: true }) : begin();
  });
  changes.observe(frame, { childList: true, subtree: true });
  signal.addEventListener("abort", () => changes.disconnect());
}
