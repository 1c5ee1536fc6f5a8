import { openApi } from "../../server/api";
import { command } from "../../server/control";
import { appWires } from "../../server/wires";
import { accounts } from "../../world/accounts";
import { giftOf } from "../bag/goods";
import { grantBack, grantNew, packs } from "./packs";
import { awardPrizes, reward, rewardOf } from "./rewards";

openApi("account/newuserpackage", ({ me, form: { pid } }) => {
  if (me && pid === "0") return grantNew(me);
  if (me && pid === "1") return grantBack(me);
  return packs.new.map((cid) => rewardOf(cid, 1));
});

declare module "../../server/control" {
  interface Commands {
    /** His phone hears what is pushed to him. */
    isWired(args: { uid: number }): boolean;
    /** Somebody finds things in his bag. */
    reward(args: { uid: number; things: [cid: number, num: number][] }): void;
    /** He wins gifts, by their ids. */
    award(args: { uid: number; gifts: [id: number, num: number][]; from: "boxes" | "pieces" }): void;
  }
}

command("isWired", ({ uid }) => appWires.of(uid).length > 0);
command("reward", ({ uid, things }) => reward(uid, things));
command("award", ({ uid, gifts, from }) => {
  const winner = accounts.get(uid);
  if (winner) awardPrizes(winner, new Map(gifts.map(([id, num]) => [giftOf(id), num])), from);
});
