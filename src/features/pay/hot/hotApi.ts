/*
 * Loads and sends the application for fame. Replies are converted field by field, and an unknown
 * status becomes "none", for which the screen has a label.
 */
import { fameStates } from "../../../../wire/earnings";
import { oneOf, toObject, toText } from "../../../base/read";
import { ask } from "../../../base/requests/ask";

export async function loadHotStatus(signal: AbortSignal) {
  const { status, request, reason } = toObject(await ask("account/hotStatus", { signal }));
  return { status: oneOf(fameStates, status, "none"), request: toText(request), reason: toText(reason) };
}

export const applyForHot = (request: string) => ask("account/hotRequest", { form: { request } });
