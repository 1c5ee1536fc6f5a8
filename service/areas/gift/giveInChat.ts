import type { GiftExtra } from "../../../wire/cards";
import { accounts } from "../../world/accounts";
import { fillsScreen, giftArchive } from "../bag/giftArchives";
import type { GiftItem } from "../bag/giftCatalog";
import { sendMessage } from "../chat/messages";
import { receiveGift } from "./received";
import { noteStar } from "./stars";

interface Source {
  /** The box that it came out of. */
  boxType?: GiftExtra["boxType"];
  /** What a coupon has paid of it, in cents. */
  off?: number;
}

/** A gift from one to another in their chat, where it plays on both sides. What it costs was paid before. */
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
