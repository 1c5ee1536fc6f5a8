import type { Serial } from "../../../wire/requestSchema";
import { getManager } from "../../base/managers";
import { Config, setting } from "../../base/phone/Config";
import { Session } from "../../base/session/Session";
import { stack } from "../../toolkit/stack";

/** The finished orders that the user was last asked to rate, separated by commas. */
const lastAsked = setting("order.notvote.last", { of: "account", secret: false });
const maxStored = 100;
const readLastAsked = () => Config.get(lastAsked)?.split(",") ?? [];

/** Whether the user talks in a room or call, or can't open a page now. */
const isBusy = () => stack.isShut || ["/room", "/phone"].includes(stack.page?.name ?? "");

/** The orders for which users were asked since the app started, each after the user's uid. */
const asked = new Set<string>();

/**
 * Asks the user once to rate an order, whichever part of the app calls
 * first. If the app ends before he has answered, he is asked again.
 */
export async function askToRate(order: Serial) {
  const { uid } = Session;
  const isAsked = asked.has(`${uid} ${order}`) || readLastAsked().includes(order);
  if (!order || isAsked || isBusy()) return;
  asked.add(`${uid} ${order}`);
  await getManager("order").openEvaluate(order);
  if (uid !== Session.uid) return; // a logout has closed the form
  Config.set(lastAsked, [...readLastAsked(), order].slice(-maxStored).join());
}
