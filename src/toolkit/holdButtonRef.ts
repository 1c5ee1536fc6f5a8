import type { MouseEvent } from "react";

const hold = (event: Event) => event.preventDefault();

/**
 * For a button that is held down, as its `ref`. A finger that slides off it with speed would be a fling to the browser,
 * which then takes the next tap to stop it. React's own listeners cannot prevent that.
 */
export function holdButtonRef(button: HTMLElement | null) {
  button?.addEventListener("touchstart", hold, { passive: false });
  return () => button?.removeEventListener("touchstart", hold);
}

/** By key or with a reader of the screen nobody holds a button: one press begins, the next one ends. */
export const toggleByKeyProps = (isOn: boolean, begin: () => unknown, end: () => unknown) => ({
  onClick({ detail }: MouseEvent) {
    if (!detail) isOn ? end() : begin(); // a mouse counts its clicks
  },
});
