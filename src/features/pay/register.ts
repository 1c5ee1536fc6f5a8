import type { IncomeKind } from "../../../wire/earnings";
import type { PurchaseItem } from "../../../wire/purchases";
import { registerManager } from "../../base/managers";
import type { RequestNames } from "../../base/requests/requestName";
import { DataRepository, type SheetChoice } from "../../base/session/DataRepository";
import { showError } from "../../kit/dialogs/Toast";
import { registerScreen } from "../../toolkit/PageStack";
import type { SafePromise } from "../../toolkit/SafePromise";
import { stack } from "../../toolkit/stack";
import { staticRoute } from "../../toolkit/staticRoute";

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
    openRechargeScreen(): PageResult<boolean>;
    openBalanceScreen(): PageResult;
    /** Opens the form for the bank account that earnings are paid to. */
    openCashBankSetScreen(): PageResult;
    openUserHotScreen(): PageResult;
    openUnionSetScreen(): PageResult;
  }

  type Purchase = PurchaseItem & PurchaseTerms;

  interface PurchaseTerms {
    /** The price that the user saw, in whole cents. The service knows the real one. */
    money: number;
    /** The sum left to pay, in whole cents. Without it: `money` less the coupon that `params` names. */
    due?: number;
    /**
     * Names a purchase that can be repeated, whatever pays for it: a lost request may have used up an item of the bag.
     * A user who repeats one that went through is asked whether he wants another. Undefined for an order, which is paid once.
     * A purchase for several people has a name for each, because there may be fewer at the next tap.
     */
    about: RequestNames | undefined;
    /** Why the balance cannot pay for it. A user who chooses the balance reads this, and pays nothing. */
    notFromBalance?: string;
    /** How to pay: "available" is the balance, "iap" the phone's store. Without it the user chooses. */
    way?: string;
    /** Lets the user choose another way to pay if `way` is refused. */
    orChoose?: boolean;
    productId?: string;
    /** Offers payment apps only, because the balance itself is bought. */
    outside?: boolean;
    /** 1: also counts the money that may only be spent on orders. */
    accountType?: number;
  }

  interface PayManager {
    /** True: paid. After a refusal the user has read why. */
    pay(purchase: Purchase, life: AbortSignal): SafePromise<boolean>;
    getPTypes(accountType?: number): Promise<SheetChoice[]>;
    /** Tells the user about payments that a closed page has left open, and preloads the code for the next one. */
    checkPayments(): SafePromise;
    /** Reports failures of the phone's store, and has the purchases that wait there credited. */
    initIAP(): Promise<void>;
    canRestoreIAP(): Promise<boolean>;
    /** Has waiting purchases credited, and tells the user the result. */
    restoreIAP(): Promise<void>;
    restoreIAPQuiet(): SafePromise<boolean>;
  }
}

registerScreen("/recharge", () => import("./recharge/RechargeScreen"), staticRoute("/recharge"));
registerScreen("/balance", () => import("./balance/BalanceScreen"), staticRoute("/balance"));
registerScreen("/statement", () => import("./statement/StatementScreen"), staticRoute("/statement"));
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
      await (await import("./announceEarlierPayments")).announceEarlierPayments();
      await import("./pay"); // preloaded, because WebKit opens no payment app from a tap that has to load this first
    } catch {} // without a connection, the next start of the app tries again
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
