import { type GiftExtra, giftTypes } from "../../../../../wire/cards";
import type { UnknownFields } from "../../../../../wire/replies";
import { oneOf, toInt } from "../../../../base/read";
import { extraOf, messageKindOf } from "../../../../link/im/cards";
import type { MessageContent } from "../../../../link/im/MessageContent";

declare module "../../../../base/events" {
  interface EventMap {
    /** The chat plays the gift of this message. */
    "UserChat.PlayGift": MessageContent;
  }
}

export interface GiftConfig {
  id: number;
  /** The size of the gift's archive, in bytes. */
  size: number;
  fillsScreen: boolean;
}

/** Undefined for a message that names no playable gift. */
export function readGiftConfig(message: MessageContent): GiftConfig | undefined {
  const { giftId, giftSize, giftType, giftWithEnd }: UnknownFields<GiftExtra> = extraOf(message);
  const [id, size] = [toInt(giftId), toInt(giftSize)];
  if (messageKindOf(message) !== "gift" || id <= 0 || size <= 0 || typeof giftWithEnd !== "number") return undefined;
  return { id, size, fillsScreen: oneOf(giftTypes, giftType) === "fullscreen" };
}
