import { registerManager } from "../../base/managers";
import { DataRepository } from "../../base/session/DataRepository";
import { screen } from "../../toolkit/PageStack";
import { plainLink } from "../../toolkit/plainLink";
import { stack } from "../../toolkit/stack";
import type { CashFrom } from "./withdraw/withdrawApi";

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/recharge": { args: object; gives: boolean };
    "/balance": { args: object };
    "/statement": { args: object };
    "/cashBankCardSet": { args: object };
    "/cashBank": { args: { from: CashFrom } };
    "/unionSet": { args: object };
    "/userhot": { args: object };
  }
}

screen("/recharge", () => import("./recharge/RechargeScreen"), plainLink("/recharge"));
screen("/balance", () => import("./balance/BalanceScreen"), plainLink("/balance"));
screen("/statement", () => import("./statement/StatementScreen"), plainLink("/statement"));
screen("/cashBankCardSet", () => import("./withdraw/CashBankSetScreen"));
screen("/cashBank", () => import("./withdraw/CashBankScreen"));
screen("/unionSet", () => import("./union/UnionSetScreen"));
screen("/userhot", () => import("./hot/UserHotScreen"));

const store = () => import("./store/restore");
registerManager("pay", {
  pay: async (purchase, life) => (await import("./pay")).pay(purchase, life),
  getPTypes: DataRepository.getTypes,
  initIAP: async () => (await store()).initIAP(),
  canRestoreIAP: async () => (await store()).canRestoreIAP(),
  restoreIAP: async () => (await store()).restoreIAP(),
  restoreIAPQuiet: async () => (await store()).restoreIAPQuiet(),
});
registerManager("settings", {
  openRechargeScreen: () => stack.push("/recharge", {}),
  openBalanceScreen: () => stack.push("/balance", {}),
  openCashBankSetScreen: () => stack.push("/cashBankCardSet", {}),
  openUnionSetScreen: () => stack.push("/unionSet", {}),
  openUserHotScreen: () => stack.push("/userhot", {}),
});
