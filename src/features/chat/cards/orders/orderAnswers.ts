import { action, observable } from "mobx";
import { hasBegun } from "../../../../../wire/orderSteps";
import type { Serial } from "../../../../../wire/requestSchema";
import { Config, setting } from "../../../../base/phone/Config";
import { fromJson, toBool, toInt, toObject } from "../../../../base/read";
import { Session } from "../../../../base/session/Session";
import type { Order } from "../../../../kit/orders/Order";
import { loadOrder, updateOrderState } from "../../../../kit/orders/ordersApi";
import type { MessageContent } from "../../../../link/im/MessageContent";
import { saveMessageAnswer } from "../../../../link/im/saveMessageAnswer";

export interface OrderAnswer {
  ok: boolean;
  /** 0: nothing to say. 1: the user is asked. 2: he has answered. */
  result: number;
}

/** What the user has answered, with when the question came, for all cards that ask about the same order. The newest orders alone are asked about again. */
const answers = () => setting(`order.answers:${Session.uid}`, { of: "phone", secret: false });
const read = () => toObject(fromJson(Config.get(answers())));
const most = 20;
/** How far each order was when it was last looked at. That may be a moment behind its question, so no message keeps it. */
const states = observable.map<Serial, Order["state"]>();

/** The user's own. Who was refused may ask anew: an answer holds for its own question and for those before it. */
export function storedOrderAnswer(order: Serial, { sentTime }: MessageContent): OrderAnswer | undefined {
  const { ok, asked } = toObject(read()[order]);
  return sentTime <= toInt(asked) ? { ok: toBool(ok), result: 2 } : undefined;
}

/** As far as this phone knows: without an answer of its own it goes by the order. */
export function currentOrderAnswer(order: Serial, message: MessageContent): OrderAnswer {
  if (message.messageDirection !== "RECEIVE") return { ok: false, result: 0 };
  const state = states.get(order) ?? "service_god";
  const isRefused = state === "service_reject" && !(order in read()); // else he refused an earlier question
  const ok = state === "service_accept";
  return storedOrderAnswer(order, message) ?? { ok, result: ok || isRefused ? 2 : hasBegun(state) ? 0 : 1 };
}

const know = action((order: Serial, state: Order["state"]) => void states.set(order, state));

/** All cards of the order show what the user has said. This one keeps it, also when its chat was left meanwhile. */
export async function answerOrderRequest({ messageId, sentTime }: MessageContent, order: Serial, accepts: boolean) {
  const state = await updateOrderState(order, accepts ? "service_accept" : "service_reject");
  know(order, state);
  if (state !== "service_accept" && state !== "service_reject") return; // it began or ended without him
  const ok = state === "service_accept";
  const { [order]: _, ...others } = read();
  const all = [...Object.entries(others), [order, { ok, asked: sentTime }]];
  Config.set(answers(), JSON.stringify(Object.fromEntries(all.slice(-most))));
  await saveMessageAnswer(messageId, { ok, result: 2 });
}

/** It may have been answered on another phone, and an order also begins or ends without an answer. */
export async function refreshOrderState(order: Serial) {
  if (!hasBegun(states.get(order) ?? "service_god")) know(order, (await loadOrder(order, "detail")).state);
}
