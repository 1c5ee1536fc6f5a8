import type { Serial } from "../../../wire/requestSchema";
import { registerManager } from "../../base/managers";
import { toSerial } from "../../base/read";
import { registerScreen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";
import { openOrderDialog } from "./openOrderDialog";

/** Whom, and what is chosen at first. */
export interface OrderFormArgs {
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
export interface PayOrderArgs {
  id: Serial;
  icon: string;
  name: string;
  isGiven: boolean;
}

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/order": { args: OrderFormArgs };
    /** Gives true once it is paid, and false when that failed. */
    "/payOrder": { args: PayOrderArgs; gives: boolean };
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
    openOrderScreen(wish: OrderFormArgs): Opened;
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

registerScreen("/order", () => import("./form/OrderScreen"), { needsPause: true });
registerScreen("/payOrder", () => import("./pay/FirstPayScreen"), { needsPause: true });
registerScreen("/orderdetail", () => import("./detail/OrderDetailScreen"), {
  link: ({ oid }) => `/orderdetail/${oid}`,
  args(path) {
    const [, oid] = /^\/orderdetail\/(\d+)$/.exec(path) ?? [];
    return oid ? { oid: toSerial(oid) } : undefined;
  },
});
registerScreen("/ordercancel", () => import("./cancel/OrderCancelScreen"));
registerScreen("/orders", () => import("./lists/OrderListScreen"));
registerScreen("/orderrecord", () => import("./lists/OrderRecordScreen"));
registerScreen("/orderEvaluate", () => import("./rate/Evaluate"), { kind: "dialog" });
registerScreen("/orderRefund", () => import("./refund/DialogRefundReason"), { kind: "dialog" });
registerScreen("/orderRefundDecision", () => import("./refund/DialogRefund"), { kind: "dialog" });

registerManager("order", {
  openOrderScreen: (wish) => stack.push("/order", wish),
  openOrderDetail: (oid) => stack.push("/orderdetail", { oid }),
  openOrderCancel: (oid, state) => stack.push("/ordercancel", { oid, state }),
  openOrderListScreen: () => stack.push("/orders", {}),
  openOrderRecord: () => stack.push("/orderrecord", {}),
  openEvaluate: (oid) => openOrderDialog("/orderEvaluate", { oid }),
  showRefundDialog: (oid) => openOrderDialog("/orderRefund", { oid }),
  showRefundDecision: (oid) => openOrderDialog("/orderRefundDecision", { oid }),
});
