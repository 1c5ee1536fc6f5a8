import type { Serial } from "../../../wire/requestSchema";
import { getManager } from "../../base/managers";
import { Config, setting } from "../../base/phone/Config";
import { stack } from "../../toolkit/stack";

/** The finished order that the user was last asked to rate. */
const lastAsked = setting("order.notvote.last", { of: "account", secret: false });

/** Whether the user talks in a room or call, or can't open a page now. */
const isBusy = () => stack.isShut || ["/room", "/phone"].includes(stack.page?.name ?? "");

/** The orders for which the user was asked since the app started. */
const asked = new Set<Serial>();

/**
 * Asks the user once to rate an order, whichever part of the app calls
 * first. If the app ends before he has answered, he is asked again.
 */
export async function askToRate(order: Serial) {
  const isAsked = asked.has(order) || order === Config.get(lastAsked);
  if (!order || isAsked || isBusy()) return;
  asked.add(order);
  await getManager("order").openEvaluate(order);
  Config.set(lastAsked, order);
}
