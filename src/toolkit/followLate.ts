import { followFocus } from "./followFocus";
import { dragWithMouse } from "./mouse";

/** For a mouse, for keys and for readers of the screen. Its code may come late: most people have a finger. */
export function followLate(frame: HTMLElement, signal: AbortSignal) {
  dragWithMouse(frame, signal);
  followFocus(frame, signal);
}
