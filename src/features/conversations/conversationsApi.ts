import { ask } from "../../base/ask";
import { toInt, toList } from "../../base/read";

/** Whose messages are no strangers'. */
export const loadFamiliar = async (signal: AbortSignal) =>
  toList(await ask("friend/familiar", { form: {}, signal })).flatMap((uid) => toInt(uid) || []);
