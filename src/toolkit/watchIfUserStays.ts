import { lastTapped } from "./pressable";
import { stack } from "./stack";

/**
 * Remembers where the user is: his page, and the control or field he used last. Returns a function that tells whether he is
 * still there.
 */
export function watchIfUserStays() {
  const [control, { top }] = [lastTapped(), stack];
  return () => stack.top === top && lastTapped() === control;
}
