import type { Serial } from "../../../wire/questions";
import { registerManager } from "../../base/managers";
import { toSerial } from "../../base/read";
import { screen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";
import { openOnce } from "./openOnce";

/** Whom, and what is chosen at first. */
export interface OrderWish {
  uid: number;
  /** A way of one of his skills. */
  cid?: number;
  /** The user's own order that he has not paid yet. */
  orderId?: Serial;
  /** A skill. */
  pid?: number;
  /** 1: a present, which is complete as soon as it is paid. */
  type?: number;
}

/** What is to be paid, and whom it is for. */
export interface Bill {
  id: Serial;
  icon: string;
  name: string;
  isGiven: boolean;
}

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/order": { args: OrderWish };
    /** Gives true once it is paid, and false when that failed. */
    "/payOrder": { args: Bill; gives: boolean };
    "/orderdetail": { args: { oid: Serial } };
    "/ordercancel": { args: { oid: Serial; state: "cancel" | "reject" } };
    "/orders": { args: object };
    "/orderrecord": { args: object };
    "/orderEvaluate": { args: { oid: Serial } };
    "/orderRefund": { args: { oid: Serial } };
    "/orderRefundDecision": { args: { oid: Serial } };
  }
}

declare module "../../base/managers" {
  interface OrderManager {
    openOrderScreen(wish: OrderWish): Opened;
    openOrderDetail(orderId: Serial): Opened;
    /** Asks for the reason first. */
    openOrderCancel(orderId: Serial, state: "cancel" | "reject"): Opened;
    /** What the user ordered; `openOrderRecord` also shows what was ordered of him. */
    openOrderListScreen(): Opened;
    openOrderRecord(): Opened;
    openEvaluate(orderId: Serial): Opened;
    showRefundDialog(orderId: Serial): Opened;
    /** The companion reads how much is asked back, and why, before he decides. */
    showRefundDecision(orderId: Serial): Opened;
  }
}

screen("/order", () => import("./form/OrderScreen"));
screen("/payOrder", () => import("./pay/FirstPayScreen"));
screen("/orderdetail", () => import("./detail/OrderDetailScreen"), {
  link: ({ oid }) => `/orderdetail/${oid}`,
  args(path) {
    const [, oid] = /^\/orderdetail\/(\d+)$/.exec(path) ?? [];
    return oid ? { oid: toSerial(oid) } : undefined;
  },
});
screen("/ordercancel", () => import("./cancel/OrderCancelScreen"));
screen("/orders", () => import("./lists/OrderListScreen"));
screen("/orderrecord", () => import("./lists/OrderRecordScreen"));
screen("/orderEvaluate", () => import("./rate/Evaluate"), { kind: "dialog" });
screen("/orderRefund", () => import("./refund/DialogRefundReason"), { kind: "dialog" });
screen("/orderRefundDecision", () => import("./refund/DialogRefund"), { kind: "dialog" });

registerManager("order", {
  openOrderScreen: (wish) => stack.push("/order", wish),
  openOrderDetail: (oid) => stack.push("/orderdetail", { oid }),
  openOrderCancel: (oid, state) => stack.push("/ordercancel", { oid, state }),
  openOrderListScreen: () => stack.push("/orders", {}),
  openOrderRecord: () => stack.push("/orderrecord", {}),
  openEvaluate: (oid) => openOnce("/orderEvaluate", { oid }),
  showRefundDialog: (oid) => openOnce("/orderRefund", { oid }),
  showRefundDecision: (oid) => openOnce("/orderRefundDecision", { oid }),
});
