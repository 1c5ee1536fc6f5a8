import { giftTypes } from "../../../../wire/cards";
import { oneOf, toInt, toList, toObject, toText } from "../../../base/read";
import type { RoomMessage } from "../session/RoomMessage";

/** A gift or mount that flies over a room, read from a chat message. */
export interface RoomGift {
  uuid: string;
  id: number;
  /** The size of the animation's archive, in bytes. */
  size: number;
  fillsScreen: boolean;
  /** Whether it is a mount, on which a new visitor enters the room. */
  isMount: boolean;
  /** Whether it turns into another picture when it reaches a receiver. */
  hasEnd: boolean;
  /** The giver. */
  uid: number;
  /** The receivers, and how many each of them gets. */
  receivers: { uid: number; count: number }[];
}

/** Reads a gift, or the mount of a new visitor. */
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
