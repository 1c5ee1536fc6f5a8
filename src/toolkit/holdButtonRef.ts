import type { MouseEvent } from "react";

const hold = (event: Event) => event.preventDefault();

/**
 * A `ref` for a button that is held down. A finger that slides off it quickly would be a fling to the browser,
 * which then uses the next tap to stop it. React's own listeners are passive and cannot prevent that.
 */
export function holdButtonRef(button: HTMLElement | null) {
  button?.addEventListener("touchstart", hold, { passive: false });
  return () => button?.removeEventListener("touchstart", hold);
}

/** Props for keys and screen readers, which cannot hold a button: one press begins, the next one ends. */
export const toggleByKeyProps = (isOn: boolean, begin: () => unknown, end: () => unknown) => ({
  onClick({ detail }: MouseEvent) {
    if (!detail) isOn ? end() : begin(); // 0 for a key, from 1 on for a mouse or finger
  },
});
