import type { Serial } from "../../../wire/requestSchema";
import { registerManager } from "../../base/managers";
import { toSerial } from "../../base/read";
import { registerScreen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";
import { openOrderDialog } from "./openOrderDialog";

/** The companion, and the initial selection in the form. */
export interface OrderFormArgs {
  uid: number;
  /** The service to select. */
  cid?: number;
  /** The user's own order that is not paid yet. */
  orderId?: Serial;
  /** The skill to select. */
  pid?: number;
  /** 1: a present, which is complete as soon as it is paid. */
  type?: number;
}

/** The order to pay, and the companion whom it is for. */
export interface PayOrderArgs {
  id: Serial;
  icon: string;
  name: string;
  isGiven: boolean;
}

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/order": { args: OrderFormArgs };
    /** Returns true once the order is paid, and false if the payment failed. */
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
    openOrderScreen(wish: OrderFormArgs): PageResult;
    openOrderDetail(orderId: Serial): PageResult;
    /** Opens the page that asks for the reason. */
    openOrderCancel(orderId: Serial, state: "cancel" | "reject"): PageResult;
    /** The user's own orders. `openOrderRecord` also shows those that he received as a companion. */
    openOrderListScreen(): PageResult;
    openOrderRecord(): PageResult;
    openEvaluate(orderId: Serial): PageResult;
    showRefundDialog(orderId: Serial): PageResult;
    /** Opens the dialog in which a companion reads the sum and the reason of a refund, and decides. */
    showRefundDecision(orderId: Serial): PageResult;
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
