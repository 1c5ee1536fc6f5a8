import { type Account, accounts } from "../../world/accounts";
import { quoted } from "../../world/quoted";
import { Refusal } from "../../world/Refusal";
import { relations } from "../../world/relations";
import { guardNames } from "../bag/commodities";
import { earn } from "../pay/purse";
import type { Offer, Wish } from "../pay/sales";
import { change } from "../room/change";
import { explainInRoom } from "../room/chat";
import { isSeen, type Room } from "../room/Room";
import { becomeGuard } from "../room/roomGuards";
import { levelIn, priceOfGuard } from "./guardPrices";

/** The right to a guard's seat beside a host, for one more term. Everybody in the room hears of it. */
export function guardOffer(room: Room, me: Account, { defend, uids, cid }: Wish): Offer {
  const host = accounts.get(Number(uids));
  if (room.config.types !== "radio-defend") throw new Refusal("此房间没有守护位");
  if (!host || host === me || !(isSeen(room, host.uid) || host === room.owner)) throw new Refusal("主持不在麦上");
  if (relations.isApart(me.uid, host.uid)) throw new Refusal("无法守护该用户");
  const level = levelIn(defend);
  const name = guardNames["radio-defend"][level - 1] ?? "";
  const { worth, price, use } = priceOfGuard(me, "radio-defend", level, cid);
  return {
    price,
    subject: `成为 ${host.name} 的${name}`,
    hand() {
      use();
      earn(host, { name, price: worth }, 1);
      change(room, () => void becomeGuard(room, me.uid, host.uid, level));
      explainInRoom(room, `${quoted(me.name)}成为了${quoted(host.name)}的${name}`);
    },
  };
}
