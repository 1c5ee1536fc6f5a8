import { DataRepository } from "../../base/DataRepository";
import { registerManager } from "../../base/managers";
import { screen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/recharge": { args: object; gives: boolean };
    "/balance": { args: object };
    "/statement": { args: object };
  }
}

screen("/recharge", () => import("./recharge/RechargeScreen"), {
  link: () => "/recharge",
  args: (path) => (path === "/recharge" ? {} : undefined),
});

screen("/balance", () => import("./balance/BalanceScreen"), {
  link: () => "/balance",
  args: (path) => (path === "/balance" ? {} : undefined),
});

screen("/statement", () => import("./statement/StatementScreen"), {
  link: () => "/statement",
  args: (path) => (path === "/statement" ? {} : undefined),
});

registerManager("pay", {
  pay: async (purchase, life) => (await import("./pay")).pay(purchase, life),
  getPTypes: DataRepository.getTypes,
});
registerManager("settings", {
  openRechargeScreen: () => stack.push("/recharge", {}),
  openBalanceScreen: () => stack.push("/balance", {}),
});
