import { makeAutoObservable } from "mobx";
import { getManager } from "../../../base/managers";
import { toInt } from "../../../base/read";
import { XhrError } from "../../../base/requests/XhrError";
import { DataRepository } from "../../../base/session/DataRepository";
import { Session } from "../../../base/session/Session";
import { Toast } from "../../../kit/dialogs/Toast";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { Query } from "../../../kit/loading/Query";
import { loadOrder } from "../../../kit/orders/ordersApi";
import type { Entry } from "../../../toolkit/PageStack";
import { R } from "../R";
import type { PayOrderArgs } from "../register";
import { orderPurchase } from "./orderPurchase";

export const payWays = ["available", "ali", "wechat"] as const;

/** The payment of an order with a price per unit. */
export class OrderPaymentModel {
  way: (typeof payWays)[number] = "ali";
  readonly order;
  readonly pay: AsyncAction<[]>;
  readonly bill: PayOrderArgs;

  constructor({ args, life, close }: Entry<PayOrderArgs, boolean>) {
    this.bill = args;
    this.order = new Query(life, async (signal) => {
      const order = await loadOrder(args.id, "pay", signal);
      if (!order.isPaid && !order.isFree && order.money <= 0) throw new XhrError("Json"); // the sum is missing or unreadable
      return order;
    });
    this.pay = new AsyncAction(async () => {
      const { value: order } = this.order;
      if (!order) return;
      if (order.isPaid || order.isFree) return close(true); // `isPaid`: the response to its payment was lost
      if (this.way === "available" && this.isShort) {
        if (await getManager("settings").openRechargeScreen()) await DataRepository.sync("money");
        return;
      }
      const purchase = orderPurchase({ id: args.id, money: order.money }, args.isGiven);
      const isPaid = await getManager("pay").pay({ ...purchase, way: this.way }, life);
      // a user who has left the page would not learn that the order is paid
      if (isPaid && life.aborted) Toast.show(R.string("order_paid"));
      close(isPaid);
    });
    makeAutoObservable(this, { order: false, pay: false, bill: false }, { autoBind: true });
  }

  /** In whole cents. Undefined until the service has told it. */
  get balance() {
    const { money, money_order } = Session.getMap("_money");
    return money === undefined ? undefined : toInt(money) + toInt(money_order);
  }

  /** Whether the balance is too low for the order. */
  get isShort() {
    return this.balance !== undefined && this.balance < (this.order.value?.money ?? 0);
  }

  choose(way: (typeof payWays)[number]) {
    this.way = way;
  }
}
