/*
 * Asks the service for the blocked users and converts each field by its type, so callers get plain
 * numbers and strings, not raw reply values.
 */
import { toInt, toItems, toText } from "../../../base/read";
import { ask } from "../../../base/requests/ask";

export interface BlockedUser {
  uid: number;
  icon: string;
  name: string;
  sign: string;
}

export const loadBlacklist = async (signal: AbortSignal): Promise<BlockedUser[]> =>
  toItems(await ask("block/blacklist", { signal }), ({ uid, icon, name, sign }) => ({
    uid: toInt(uid),
    icon: toText(icon),
    name: toText(name),
    sign: toText(sign),
  }));
