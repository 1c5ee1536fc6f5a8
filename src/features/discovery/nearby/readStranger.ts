import type { NearbyPerson } from "../../../../wire/nearby";
import type { Words } from "../../../../wire/replies";
import { toInt, toText } from "../../../base/read";
import { relations } from "../../../link/Relations";

export interface Stranger {
  uid: number;
  name: string;
  inRoom: number;
  /** The skill that he offers, or 0. */
  pid: number;
  /** As it came: the card reads it itself. */
  item: Record<string, unknown>;
}

export function readStranger(item: Words<NearbyPerson & { _nick: string }>): Stranger | undefined {
  const uid = toInt(item.uid);
  if (uid <= 0) return undefined;
  relations.learn(uid, toInt(item.follow) > 0);
  return {
    uid,
    name: toText(item._nick) || toText(item.name),
    inRoom: toInt(item.in_room),
    pid: toInt(item._isinterest) > 0 ? 0 : toInt(item._pid),
    item: { ...item },
  };
}
