import { registerCommand } from "../../server/control";
import { type Account, accounts } from "../../world/accounts";
import { quoteUserText } from "../../world/quoteUserText";
import { Refusal } from "../../world/Refusal";
import { rateLimit } from "../../world/rateLimit";
import { requireGift } from "../bag/giftCatalog";
import { guardOffer } from "../guard/guardOffer";
import { registerSale } from "../pay/sales";
import { isBanned } from "../room/bans";
import { announceInAllRooms, minAnnouncedCents } from "../room/notices";
import { isVisitorVisible, type Room } from "../room/Room";
import { rooms } from "../room/rooms";
import { drawGiftContents, parseGiftCount, priceFor, rewardSpending } from "./gifts";
import { giveInRoom } from "./giveInRoom";

/** Finds the receivers. The room's owner can get gifts also while he is away. */
function receiversIn(room: Room, giver: Account, uids: unknown): Account[] {
  const wanted = new Set(`${uids ?? ""}`.split(",").filter(Boolean).map(Number));
  if (!wanted.size) throw new Refusal("请至少选择一个赠送对象");
  return [...wanted].map((uid) => {
    const who = accounts.get(uid);
    if (!who || uid === giver.uid) throw new Refusal("无法赠送给该用户");
    if (!isVisitorVisible(room, uid) && uid !== room.owner.uid) throw new Refusal(`${quoteUserText(who.name)}已离开房间`);
    return who;
  });
}

declare module "../../server/control" {
  interface Commands {
    /** Gives a gift from one user to everyone else on a seat. */
    give(args: { uid: number; rid: number; gift?: number }): void;
  }
}

registerCommand("give", ({ uid, rid, gift = 1 }) => {
  const room = rooms.find(rid);
  const others = room.list.flatMap((seat) => (seat.uid === uid ? [] : (accounts.get(seat.uid) ?? [])));
  giveInRoom(room, accounts.find(uid), others, requireGift(gift));
});

/** Limits gifts like chat messages, which they would otherwise push out of the room's history. */
const giftPace = rateLimit(20, 10_000, "送礼太快了，休息一下吧");

/** Sells a gift for one or several users in a room, each the same number, or a guard's place there. */
registerSale("package", (giver, wish, isPaid) => {
  const room = rooms.find(Number(wish.rid));
  const isWelcome = isPaid && !room.closed && !isBanned(room.config.rid, giver.uid);
  if (!isWelcome && !room.visitors.has(giver.uid)) throw new Refusal("你已不在该房间");
  if (room.play?.silenceOf?.(giver.uid)) throw new Refusal("现在不能发言，也不能送礼物");
  if (wish.defend) return guardOffer(room, giver, wish);
  const good = requireGift(wish.giftId);
  const count = parseGiftCount(wish.giftNum);
  const receivers = receiversIn(room, giver, wish.uids);
  const total = count * receivers.length;
  const { price, off, use } = priceFor(giver, good, total, wish);
  if (!isPaid) giftPace.take(giver.uid);
  return {
    price,
    subject: `打赏 ${good.name} x${total}`,
    fulfill() {
      use();
      const content = drawGiftContents(good, count);
      rewardSpending(giver, price);
      for (const [thing, number] of content)
        giveInRoom(room, giver, receivers, thing, number, { isFromBox: thing !== good, off });
      const gift = { type: "package" as const, giftId: good.id, giftNum: count };
      if (good.price * count >= minAnnouncedCents) announceInAllRooms(room, giver, gift, receivers[0]);
    },
  };
});
