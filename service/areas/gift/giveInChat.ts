import type { GiftExtra } from "../../../wire/cards";
import { accounts } from "../../world/accounts";
import { fillsScreen, giftArchive } from "../bag/giftArchives";
import type { GiftItem } from "../bag/giftCatalog";
import { sendMessage } from "../chat/messages";
import { receiveGift } from "./received";
import { noteStar } from "./stars";

interface Source {
  /** The grade of the box that contained the gift. */
  boxType?: GiftExtra["boxType"];
  /** The discount of a coupon, in cents. */
  off?: number;
}

/** Sends a gift in a private chat, where both phones play its animation. It must be paid before. */
export function giveInChat(from: number, to: number, good: GiftItem, number = 1, { boxType, off = 0 }: Source = {}) {
  const { id, name } = good;
  const extra: GiftExtra = {
    type: "gift",
    giftId: id,
    giftName: name,
    giftNum: number,
    giftSize: giftArchive(good).length,
    giftWithEnd: 0,
    giftType: fillsScreen(good) ? "fullscreen" : "normal",
    ...(boxType && { boxType }),
  };
  const who = accounts.get(to);
  if (who) receiveGift(who, good, number, { off });
  noteStar(from, to, id, number);
  return sendMessage(from, to, { content: `[礼物] ${name} x${number}`, extra: JSON.stringify(extra) });
}
