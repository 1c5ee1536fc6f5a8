import type { IncomeKind } from "../../../wire/earnings";
import { registerManager } from "../../base/managers";
import type { RequestNames } from "../../base/requests/requestName";
import { DataRepository, type SheetChoice } from "../../base/session/DataRepository";
import { showError } from "../../kit/dialogs/Toast";
import { registerScreen } from "../../toolkit/PageStack";
import { plainLink } from "../../toolkit/plainLink";
import type { SafePromise } from "../../toolkit/SafePromise";
import { stack } from "../../toolkit/stack";

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/recharge": { args: object; gives: boolean };
    "/balance": { args: object };
    "/statement": { args: object };
    "/cashBankCardSet": { args: object };
    "/cashBank": { args: { from: IncomeKind } };
    "/unionSet": { args: object };
    "/userhot": { args: object };
  }
}

declare module "../../base/managers" {
  interface SettingsManager {
    openRechargeScreen(): Opened<boolean>;
    openBalanceScreen(): Opened;
    /** Where earnings are paid to. */
    openCashBankSetScreen(): Opened;
    openUserHotScreen(): Opened;
    openUnionSetScreen(): Opened;
  }

  /** What somebody wants to buy. The service knows its price: `money`, in whole cents, is the one that he saw. */
  interface Purchase {
    type: string;
    money: number;
    /** What it is for. An id with more digits than a browser's numbers have is a `bigint`, and travels as a bare number. */
    params?: Record<string, string | number | bigint>;
    /** What of it is left to pay, in whole cents. Without it: all but what the coupon takes off that `params` name. */
    due?: number;
    /**
     * Names what can be bought again and again, whatever in the bag pays for it: a try whose answer got lost may have used that up.
     * Whoever tries again after one that came through is asked whether he wants another. Undefined: an order is
     * paid once. What is for several people has a name for each, as they may be fewer at the next tap.
     */
    about: RequestNames | undefined;
    /** Why the balance may not pay for it: whoever chooses that reads so, and pays nothing. */
    notFromBalance?: string;
    /** Without one the user chooses: "available" is his balance, "iap" the phone's store. */
    way?: string;
    /** What the balance refuses may be paid in another way. */
    orChoose?: boolean;
    productId?: string;
    /** Leaves out the balance: it is what is bought. */
    outside?: boolean;
    /** 1 counts in what may be spent on orders alone. */
    accountType?: number;
  }

  interface PayManager {
    /** Answers once: true is paid. Whoever was refused has read why. */
    pay(purchase: Purchase, life: AbortSignal): SafePromise<boolean>;
    getPTypes(accountType?: number): Promise<SheetChoice[]>;
    /** Tells what became of payments that a closed page has left open, and gets ready for the next one. */
    checkPayments(): SafePromise;
    /** Hears what fails in the phone's store, and has credited what waits there. */
    initIAP(): Promise<void>;
    canRestoreIAP(): Promise<boolean>;
    /** Tells the user what came of it. */
    restoreIAP(): Promise<void>;
    restoreIAPQuiet(): SafePromise<boolean>;
  }
}

registerScreen("/recharge", () => import("./recharge/RechargeScreen"), plainLink("/recharge"));
registerScreen("/balance", () => import("./balance/BalanceScreen"), plainLink("/balance"));
registerScreen("/statement", () => import("./statement/StatementScreen"), plainLink("/statement"));
registerScreen("/cashBankCardSet", () => import("./withdraw/CashBankSetScreen"));
registerScreen("/cashBank", () => import("./withdraw/CashBankScreen"));
registerScreen("/unionSet", () => import("./union/UnionSetScreen"));
registerScreen("/userhot", () => import("./hot/UserHotScreen"));

const store = () => import("./store/restorePurchases");
registerManager("pay", {
  async pay(purchase, life) {
    try {
      return await (await import("./pay")).pay(purchase, life);
    } catch (error) {
      showError(error);
      return false;
    }
  },
  getPTypes: DataRepository.getTypes,
  async checkPayments() {
    try {
      await (await import("./checkPayments")).checkPayments();
      await import("./pay"); // WebKit opens no payment app for a tap that has to fetch this first
    } catch {} // without a line the next start will do
  },
  initIAP: async () => (await store()).initIAP(),
  canRestoreIAP: async () => (await store()).canRestoreIAP(),
  restoreIAP: async () => (await store()).restoreIAP(),
  restoreIAPQuiet: () =>
    store().then(
      ({ restoreIAPQuiet }) => restoreIAPQuiet(),
      () => false,
    ),
});
registerManager("settings", {
  openRechargeScreen: () => stack.push("/recharge", {}),
  openBalanceScreen: () => stack.push("/balance", {}),
  openCashBankSetScreen: () => stack.push("/cashBankCardSet", {}),
  openUnionSetScreen: () => stack.push("/unionSet", {}),
  openUserHotScreen: () => stack.push("/userhot", {}),
});
