/*
 * Takes the price of a draw from the bag, draws the prizes, awards them and tells others about
 * them, for boxes as well as for pieces. The things are taken before the draw, so if that throws,
 * nothing is won. The sale of mall goods puts them into the bag once it is fulfilled, and can go
 * straight on to opening boxes.
 */
import { randomUUID } from "node:crypto";
import type { BoxGrade } from "../../../wire/gifts";
import type { Account } from "../../world/accounts";
import { Refusal } from "../../world/Refusal";
import { parseSerialField } from "../../world/serials";
import { bagOf, putInBag, requireCommodity, spendCoupon, takeFromBag } from "../bag/bags";
import { cidOfGift, pieceCids } from "../bag/commodities";
import type { GiftItem } from "../bag/giftCatalog";
import { registerSale } from "../pay/sales";
import { awardPrizes } from "../rewards/rewards";
import { badgesOf } from "../room/badgesOf";
import { sayInRoom } from "../room/chat";
import { announceInAllRooms, minAnnouncedCents } from "../room/notices";
import { isVisitorVisible, type Room } from "../room/Room";
import { rooms } from "../room/rooms";
import { parseGiftCount } from "./gifts";
import { boxCid, boxGradeOf, boxKeyCid, drawPrizes } from "./luck";
import { noteLuck } from "./luckyOnes";

/**
 * `num` is the number of boxes opened; how many of a prize were won goes out as `giftNum`.
 */
type Source = { type: "box"; boxName: string; num: number } | { type: "piece" };

/** The room in which the user's prizes are announced. Undefined if others may not know that he is there. */
function roomOf(me: Account, rid = 0) {
  // A missing rid becomes 0, and one that was no number is NaN; both fail the comparison and give
  // no room.
  const room = rid > 0 ? rooms.find(rid) : undefined;
  return room && isVisitorVisible(room, me.uid) ? room : undefined;
}

/** Announces the prizes in the room, and the expensive ones in all rooms. */
function tellRoom(me: Account, room: Room | undefined, source: Source, won: Map<GiftItem, number>) {
  // Without a room, expensive prizes aren't announced in the other rooms either.
  if (!room) return;
  const { type } = source;
  for (const [{ id, name, price }, _num] of won) {
    const winner = { uid: me.uid, from: me.name, ...badgesOf(room, me) };
    const extra = { type, uuid: randomUUID(), ...winner, gift: { id, name, price, _num, image: "" } };
    sayInRoom(room, `${me.name} 获得 ${name} x${_num}`, extra, me);
    const gift = { giftId: id, giftNum: _num, giftImage: `static/gift/${id}.png` };
    // The price of a single gift decides, not the sum: ten gifts at half the limit stay in this
    // room.
    if (price >= minAnnouncedCents) announceInAllRooms(room, me, { ...source, ...gift });
  }
}

export function openBoxes(me: Account, grade: BoxGrade, count: number, rid?: number) {
  takeFromBag(me.uid, boxCid(grade), count);
  // Each box uses up one key of its own grade, so opening 3 takes 3 boxes and 3 keys.
  takeFromBag(me.uid, boxKeyCid(grade), count);
  const won = drawPrizes(grade, count);
  awardPrizes(me, won, "boxes");
  const room = roomOf(me, rid);
  // The rid is that of the room found above, not the requested one, so a user who is hidden there
  // isn't noted with it.
  noteLuck(me, room?.config.rid, grade, count, won);
  tellRoom(me, room, { type: "box", boxName: requireCommodity(boxCid(grade)).name, num: count }, won);
}

/** Turns one piece of each kind into a gift, `count` times. */
export function exchangePieces(me: Account, count: number, rid?: number) {
  for (const cid of pieceCids) takeFromBag(me.uid, cid, count);
  // `pieceSettings` shows the best prize of this same grade, so both must change together.
  const won = drawPrizes("silver", count);
  awardPrizes(me, won, "pieces");
  const room = roomOf(me, rid);
  noteLuck(me, room?.config.rid, "piece", count, won);
  tellRoom(me, room, { type: "piece" }, won);
}

/** The goods of the mall, in its order. */
export const mallShelf = [7, 6, 5, 41, 101, 102, 103, 104, 21, 22, 61, 62, ...[19, 18, 11, 15].map(cidOfGift)];

/** Sells goods of the mall. With `opennum`, the keys open boxes at once. */
registerSale("shop-buy", (me, { cid, num, opennum, coupon_id, rid }) => {
  const good = requireCommodity(cid);
  if (!mallShelf.includes(good.cid)) throw new Refusal("商品已下架，请重新选择");
  const grade = boxGradeOf(good.cid);
  const count = parseGiftCount(num);
  const held = coupon_id ? bagOf(me.uid).find(({ id }) => id === parseSerialField(coupon_id)) : undefined;
  const coupon = held && requireCommodity(held.cid).coupon;
  const isFor = coupon?.type === "key" && coupon.of === good.cid;
  // An id that isn't in the buyer's bag, a coupon for gifts and a coupon for another key all end
  // here.
  if (coupon_id && !isFor) throw new Refusal("优惠券已失效，请重新选择");
  // The discount counts once for the whole purchase: 3 goods at 500 with 200 off cost 1300. A
  // discount above the full price gives 0, not a negative price.
  return {
    price: Math.max(0, good.price * count - (coupon?.off ?? 0)),
    subject: `购买 ${good.name} x${count}`,
    fulfill() {
      if (held) spendCoupon(me, held.cid);
      putInBag(me.uid, good.cid, count);
      // The goods must be in the bag by now, because opening takes the keys from there. A missing
      // or zero `opennum` opens nothing.
      if (grade && Number(opennum)) openBoxes(me, grade, parseGiftCount(opennum), Number(rid));
    },
  };
});
