import { type Account, accounts } from "../accounts";
import { type Good, goods, take } from "../goods";
import { book } from "../money/purse";
import { sale } from "../money/sales";
import { Refusal } from "../Refusal";
import { showGift } from "./gifts";
import { tellEverywhere } from "./notices";
import type { Room } from "./Room";
import { rooms } from "./rooms";

/** Of a gift's price its receiver may take out so much. */
const share = 0.5;
const most = 999;
/** In cents: from here on all rooms hear of a gift. */
const noteworthy = 10_000;

export function giftOf(id: unknown): Good {
  const good = goods.get(Number(id));
  if (good?.kind !== "gift") throw new Refusal("礼物已下架，请重新选择");
  return good;
}

export function countOf(number: unknown): number {
  const count = Number(number);
  if (!Number.isSafeInteger(count) || count < 1 || count > most) throw new Refusal("礼物数量有误");
  return count;
}

export function earn(who: Account, { price, name }: Good, count: number) {
  const cents = Math.floor(price * count * share);
  who.cash += cents;
  book(who, "income", cents, `收到礼物 ${name} x${count}`);
}

/** The owner has his place in the room also while he is away. */
function receiversIn(room: Room, giver: Account, uids: unknown): Account[] {
  const wanted = new Set(`${uids ?? ""}`.split(",").filter(Boolean).map(Number));
  if (!wanted.size) throw new Refusal("请至少选择一个赠送对象");
  return [...wanted].map((uid) => {
    const who = accounts.get(uid);
    if (!who || uid === giver.uid) throw new Refusal("无法赠送给该用户");
    if (!room.visitors.has(uid) && uid !== room.owner.uid) throw new Refusal(`${who.name} 已离开房间`);
    return who;
  });
}

/** A gift for one or several people in a room, each the same number. What lies in the giver's bag costs nothing. */
sale("package", (giver, { rid, uids, giftId, giftNum, ctype }) => {
  const room = rooms.find(Number(rid));
  if (!room.visitors.has(giver.uid)) throw new Refusal("你已不在该房间");
  const good = giftOf(giftId);
  const count = countOf(giftNum);
  const receivers = receiversIn(room, giver, uids);
  const total = count * receivers.length;
  const isHeld = ctype === "gift";
  return {
    price: isHeld ? 0 : good.price * total,
    subject: `打赏 ${good.name} x${total}`,
    hand() {
      if (isHeld) take(giver.uid, good.id, total);
      for (const who of receivers) earn(who, good, count);
      showGift(room, giver, receivers, good, count);
      const gift = { type: "package" as const, giftId: good.id, giftNum: count };
      if (good.price * count >= noteworthy) tellEverywhere(room, giver, gift, receivers[0]);
    },
  };
});
