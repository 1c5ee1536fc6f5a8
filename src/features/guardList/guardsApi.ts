/*
 * Loads a person's guards and turns each raw entry into a typed one, `defend` becoming the level
 * and `expire` the time left.
 */
import { ask } from "../../base/ask";
import { toInt, toItems, toText } from "../../base/read";

export interface Guard {
  uid: number;
  name: string;
  icon: string;
  /** 1 is gold, 2 silver, 3 brass. */
  level: number;
  /** How long he still is one. */
  left: string;
}

/**
 * An entry whose uid is not above 0 gives undefined instead of a guard.
 */
export const loadGuards = async (uid: number, signal: AbortSignal): Promise<Guard[]> =>
  toItems(await ask("profile/defendList/", { query: { uid }, signal }), ({ uid, name, icon, defend, expire }) =>
    toInt(uid) > 0
      ? { uid: toInt(uid), name: toText(name), icon: toText(icon), level: toInt(defend), left: toText(expire) }
      : undefined,
  );
