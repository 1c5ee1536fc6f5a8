import { noteIgnoredTap } from "./noteIgnoredTap";
import { runWithPulse } from "./runWithPulse";
import { watchIfUserStays } from "./watchIfUserStays";

/**
 * Awaits a request whose response opens something. If the user has gone on to another page or control meanwhile, it fails as an
 * aborted request does, without a message. Call it as the request begins: `await abortIfLeft(loadOffer())`.
 */
export async function abortIfLeft<Value>(asked: PromiseLike<Value>): Promise<Value> {
  const isThere = watchIfUserStays();
  await Promise.allSettled([runWithPulse(() => asked)]);
  if (isThere()) return asked;
  noteIgnoredTap("the user has gone on before its response came");
  throw new DOMException("Its user has gone on", "AbortError");
}
