import { toInt, toList } from "../../base/read";
import { ask } from "../../base/requests/ask";

/** Whose messages are no strangers'. */
export const loadFamiliar = async (signal: AbortSignal) =>
  toList(await ask("friend/familiar", { form: {}, signal })).flatMap((uid) => toInt(uid) || []);
