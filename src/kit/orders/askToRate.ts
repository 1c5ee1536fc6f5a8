import { getManager, hasManager } from "../../base/managers";
import { Config } from "../../base/phone/Config";
import { stack } from "../../toolkit/stack";

declare module "../../base/phone/Config" {
  interface Settings {
    /** The finished order that its user was last asked to rate. */
    "order.notvote.last": string;
  }
}

/** Nobody is disturbed while he talks with others. */
const isBusy = () => ["/room", "/phone"].includes(stack.page?.name ?? "");

/** Asks the user once how an order was, whoever noticed first that it is over. */
export async function askToRate(order: number) {
  if (order <= 0 || order === Config.getInt("order.notvote.last") || isBusy() || !hasManager("order", "openEvaluate")) return;
  Config.set("order.notvote.last", `${order}`);
  await getManager("order").openEvaluate(order);
}
