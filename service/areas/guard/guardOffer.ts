import { accountRelations } from "../../world/accountRelations";
import { type Account, accounts } from "../../world/accounts";
import { quoteUserText } from "../../world/quoteUserText";
import { Refusal } from "../../world/Refusal";
import { guardNames } from "../bag/commodities";
import { creditGiftIncome } from "../pay/purse";
import type { PurchaseQuote, PurchaseRequest } from "../pay/sales";
import { changeRoom } from "../room/changeRoom";
import { sayRuleInRoom } from "../room/chat";
import { isVisitorVisible, type Room } from "../room/Room";
import { becomeGuard } from "../room/roomGuards";
import { parseGuardLevel, priceOfGuard } from "./guardPrices";

/** Sells the right to a guard's seat beside a host, for one more term. The room's chat announces it. */
export function guardOffer(room: Room, me: Account, { defend, uids, cid }: PurchaseRequest<"package">): PurchaseQuote {
  const host = accounts.get(Number(uids));
  if (room.config.types !== "radio-defend") throw new Refusal("此房间没有守护位");
  if (!host || host === me || !(isVisitorVisible(room, host.uid) || host === room.owner)) throw new Refusal("主持不在麦上");
  if (accountRelations.isEitherBlocked(me.uid, host.uid)) throw new Refusal("无法守护该用户");
  const level = parseGuardLevel(defend);
  const name = guardNames["radio-defend"][level - 1] ?? "";
  const { worth, price, use } = priceOfGuard(me, "radio-defend", level, cid);
  return {
    price,
    subject: `成为 ${host.name} 的${name}`,
    fulfill() {
      use();
      creditGiftIncome(host, { name, price: worth }, 1);
      changeRoom(room, () => void becomeGuard(room, me.uid, host.uid, level));
      sayRuleInRoom(room, `${quoteUserText(me.name)}成为了${quoteUserText(host.name)}的${name}`);
    },
  };
}
