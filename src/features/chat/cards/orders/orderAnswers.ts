import { action, observable } from "mobx";
import { isStartSettled } from "../../../../../wire/orderSteps";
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
  /** 0: nothing to show. 1: the buyer has to answer. 2: he has answered. */
  result: number;
}

/** The buyer's answers, with the times of their requests, for all cards of an order. Only the newest are kept. */
const answers = () => setting(`order.answers:${Session.uid}`, { of: "phone", secret: false });
const read = () => toObject(fromJson(Config.get(answers())));
const maxAnswers = 20;
/** The last loaded state of each order. Not stored in messages, because it may be older than the companion's request. */
const states = observable.map<Serial, Order["state"]>();

/** The buyer's own answer to this request. Undefined for a later one, because a refused companion may ask again. */
export function storedOrderAnswer(order: Serial, { sentTime }: MessageContent): OrderAnswer | undefined {
  const { ok, asked } = toObject(read()[order]);
  return sentTime <= toInt(asked) ? { ok: toBool(ok), result: 2 } : undefined;
}

/** The buyer's own answer, or else the one that the order's state implies. */
export function currentOrderAnswer(order: Serial, message: MessageContent): OrderAnswer {
  if (message.messageDirection !== "RECEIVE") return { ok: false, result: 0 };
  const state = states.get(order) ?? "service_god";
  // if an answer is stored, this state is the refusal of an earlier request
  const isRefused = state === "service_reject" && !(order in read());
  const ok = state === "service_accept";
  return storedOrderAnswer(order, message) ?? { ok, result: ok || isRefused ? 2 : isStartSettled(state) ? 0 : 1 };
}

const know = action((order: Serial, state: Order["state"]) => void states.set(order, state));

/** Sends the buyer's answer, and stores it for all cards of the order, also if the chat was closed meanwhile. */
export async function answerOrderRequest({ messageId, sentTime }: MessageContent, order: Serial, accepts: boolean) {
  const state = await updateOrderState(order, accepts ? "service_accept" : "service_reject");
  know(order, state);
  if (state !== "service_accept" && state !== "service_reject") return; // the order began or ended without his answer
  const ok = state === "service_accept";
  const { [order]: _, ...others } = read();
  const all = [...Object.entries(others), [order, { ok, asked: sentTime }]];
  Config.set(answers(), JSON.stringify(Object.fromEntries(all.slice(-maxAnswers))));
  await saveMessageAnswer(messageId, { ok, result: 2 });
}

/** Loads the order's state until the order has begun, which may happen on another phone or without an answer. */
export async function refreshOrderState(order: Serial) {
  if (!isStartSettled(states.get(order) ?? "service_god")) know(order, (await loadOrder(order, "detail")).state);
}
