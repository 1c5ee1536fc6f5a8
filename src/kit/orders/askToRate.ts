import type { Serial } from "../../../wire/requestSchema";
import { getManager, hasManager } from "../../base/managers";
import { Config, setting } from "../../base/phone/Config";
import { stack } from "../../toolkit/stack";

/** The finished order that its user was last asked to rate. */
const lastAsked = setting("order.notvote.last", { of: "account", secret: false });

/** Nobody is disturbed while he talks with others, and nobody asked who cannot answer. */
const isBusy = () => stack.isShut || ["/room", "/phone"].includes(stack.page?.name ?? "");

let asking: Serial = "";

/** Asks the user once how an order was, whoever noticed first that it is over. An app that ends before he has answered asks again. */
export async function askToRate(order: Serial) {
  const isAsked = order === asking || order === Config.get(lastAsked);
  if (!order || isAsked || isBusy() || !hasManager("order", "openEvaluate")) return;
  asking = order;
  await getManager("order").openEvaluate(order);
  Config.set(lastAsked, order);
}
