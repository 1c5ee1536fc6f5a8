import { lastTapped } from "./pressable";
import { showWaiting } from "./showWaiting";
import { stack } from "./stack";

/**
 * Awaits what a tap has asked for before it opens something. Whoever has gone on meanwhile, to another page or control, would
 * find that over what he does now: for him it fails as an aborted request does, and says nothing.
 * Call it as the request begins: `await inPlace(loadOffer())`.
 */
export async function inPlace<Value>(asked: PromiseLike<Value>): Promise<Value> {
  const [control, { top }] = [lastTapped(), stack];
  await Promise.allSettled([showWaiting(asked)]);
  if (stack.top !== top || lastTapped() !== control) throw new DOMException("Its user has gone on", "AbortError");
  return asked;
}
