import { showWaiting } from "./showWaiting";
import { watchUserPlace } from "./watchUserPlace";

/**
 * Awaits what a tap has asked for before it opens something. Whoever has gone on meanwhile, to another page or control, would
 * find that over what he does now: for him it fails as an aborted request does, and says nothing.
 * Call it as the request begins: `await inPlace(loadOffer())`.
 */
export async function abortIfLeft<Value>(asked: PromiseLike<Value>): Promise<Value> {
  const isThere = watchUserPlace();
  await Promise.allSettled([showWaiting(() => asked)]);
  if (!isThere()) throw new DOMException("Its user has gone on", "AbortError");
  return asked;
}
