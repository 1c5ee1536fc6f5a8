import { publicApi } from "../../server/api";
import { appSockets } from "../../server/clientSockets";
import { registerCommand } from "../../server/control";
import { accounts } from "../../world/accounts";
import { requireGift } from "../bag/giftCatalog";
import { grantReturnPack, grantWelcomePack, packs } from "./packs";
import { awardPrizes, grantRewards, rewardOf } from "./rewards";

publicApi("account/newuserpackage", ({ me, form: { pid } }) => {
  if (me && pid === "0") return grantWelcomePack(me);
  if (me && pid === "1") return grantReturnPack(me);
  return packs.new.map((cid) => rewardOf(cid, 1));
});

declare module "../../server/control" {
  interface Commands {
    /** Whether the user's phone is connected for push messages. */
    isWired(args: { uid: number }): boolean;
    /** Puts things into a user's bag and shows them to him. */
    reward(args: { uid: number; things: [cid: number, num: number][] }): void;
    /** Lets a user win gifts, by their ids. */
    award(args: { uid: number; gifts: [id: number, num: number][]; from: "boxes" | "pieces" }): void;
  }
}

registerCommand("isWired", ({ uid }) => appSockets.of(uid).length > 0);
registerCommand("reward", ({ uid, things }) => grantRewards(uid, things));
registerCommand("award", ({ uid, gifts, from }) => {
  const winner = accounts.get(uid);
  if (winner) awardPrizes(winner, new Map(gifts.map(([id, num]) => [requireGift(id), num])), from);
});
