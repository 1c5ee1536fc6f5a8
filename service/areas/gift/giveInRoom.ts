/*
 * Carries out a gift in a room, without taking any payment itself. One message names all
 * receivers; then each of them is credited separately, and at the end the giver's vip progress and
 * the totals on the seats grow.
 */
import { randomUUID } from "node:crypto";
import type { Account } from "../../world/accounts";
import { fillsScreen, giftArchive } from "../bag/giftArchives";
import type { GiftItem } from "../bag/giftCatalog";
import { badgesOf } from "../room/badgesOf";
import { changeRoom } from "../room/changeRoom";
import { sayInRoom } from "../room/chat";
import { type Room, seatOf } from "../room/Room";
import { noteTip } from "../room/tips";
import { raiseVip } from "../vip/vipLevels";
import { receiveGift } from "./received";
import { receiverShareIn } from "./receiverShareIn";
import { noteStar } from "./stars";

interface Source {
  isFromBox?: boolean;
  /** The discount of a coupon on the whole purchase, in cents. */
  off?: number;
}

/** Gives a gift in a room, with a message to all visitors. Each receiver gets `number` of it. */
export function giveInRoom(
  room: Room,
  from: Account,
  to: readonly Account[],
  good: GiftItem,
  number = 1,
  { isFromBox = false, off = 0 }: Source = {},
) {
  const { id, name, price, end } = good;
  const type = fillsScreen(good) ? "fullscreen" : "normal";
  const animation = { type, size: giftArchive(good).length, with_end: Number(end !== undefined) };
  const gift = { id, ...animation, _num: number, price, name, image: "" };
  const giver = { uid: from.uid, from: from.name, ...badgesOf(room, from) };
  const uids = to.map(({ uid }) => uid);
  const names = to.map(({ name }) => name).join("、");
  // The number for each receiver, not a part of a total.
  const giftNumMap = Object.fromEntries(uids.map((uid) => [uid, number]));
  const extra = {
    type: "package",
    uuid: randomUUID(),
    ...giver,
    uids,
    giftNumMap,
    to: names,
    gift,
    price,
    "box-gift": Number(isFromBox),
  };
  sayInRoom(room, `${from.name} 打赏 ${names}`, extra, from);
  for (const who of to) {
    // The discount covers the whole purchase, so it is split evenly: 900 off for 3 receivers
    // counts as 300 each.
    receiveGift(who, good, number, { share: receiverShareIn(room, from, who), off: off / to.length });
    noteTip(room, from.uid, who.uid, good, number);
    noteStar(from.uid, who.uid, good.id, number);
  }
  // Counts the full price for all receivers, without the discount: 2 gifts at 500 for each of 3
  // users make 3000.
  raiseVip(from, price * number * uids.length);
  // Receivers who aren't on a seat drop out here, though they have been given the gift.
  const seats = uids.flatMap((uid) => seatOf(room, uid) ?? []);
  if (!seats.length || room.config.package !== 1) return;
  changeRoom(room, () => {
    // A seat grows by what its own user got, not by the sum for all receivers.
    for (const seat of seats) seat.package += price * number;
  });
}
