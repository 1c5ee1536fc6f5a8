import { toInt, toList } from "../../base/read";
import { ask } from "../../base/requests/ask";

/** Loads the people who are no strangers to the user. */
export const loadFamiliarUids = async (signal: AbortSignal) =>
  toList(await ask("friend/familiar", { form: {}, signal })).flatMap((uid) => toInt(uid) || []);
