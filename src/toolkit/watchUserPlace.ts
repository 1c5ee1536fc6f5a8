import { lastTapped } from "./pressable";
import { stack } from "./stack";

/** Where its user is: his page, and what he tapped or wrote in last. Gives whether he is still there. */
export function watchUserPlace() {
  const [control, { top }] = [lastTapped(), stack];
  return () => stack.top === top && lastTapped() === control;
}
