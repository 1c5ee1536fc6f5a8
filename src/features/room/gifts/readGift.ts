import { giftTypes } from "../../../../wire/cards";
import { oneOf, toInt, toList, toObject, toText } from "../../../base/read";
import type { RoomMessage } from "../session/RoomMessage";

/** What flies over a room, as a line of its chat tells it. */
export interface RoomGift {
  uuid: string;
  id: number;
  /** Of its archive, in bytes. */
  size: number;
  fillsScreen: boolean;
  /** Somebody rides in on it. */
  isMount: boolean;
  /** It ends as another picture. */
  hasEnd: boolean;
  /** Who gave it. */
  uid: number;
  /** Who gets it, and how many. */
  receivers: { uid: number; count: number }[];
}

/** A gift, or the mount that somebody rides in on. */
export function readGift({ type, extra }: RoomMessage): RoomGift | undefined {
  if (type === "package" && extra.gift) {
    const gift = toObject(extra.gift);
    const counts = toObject(extra.giftNumMap);
    return {
      uuid: toText(extra.uuid),
      id: toInt(gift.id),
      size: toInt(gift.size),
      fillsScreen: oneOf(giftTypes, gift.type) !== "normal",
      isMount: false,
      hasEnd: toInt(gift.with_end) > 0,
      uid: toInt(extra.uid),
      receivers: [...new Set(toList(extra.uids).map((uid) => toInt(uid)))].map((uid) => ({
        uid,
        count: toInt(counts[uid], toInt(gift._num, 1)),
      })),
    };
  }
  const mount = toObject(extra.mounts);
  if (type !== "notify" || oneOf(giftTypes, mount.type) !== "fullscreen") return undefined;
  return {
    uuid: toText(extra._uuid),
    id: toInt(mount.id),
    size: toInt(mount.size),
    fillsScreen: true,
    isMount: true,
    hasEnd: false,
    uid: toInt(extra.uid),
    receivers: [],
  };
}
