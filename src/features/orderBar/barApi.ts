import { giftPaymentItems } from "../../../wire/gifts";
import type { ChatOrder as SentOrder } from "../../../wire/orders";
import type { UnknownFields } from "../../../wire/replies";
import type { RequestFields } from "../../../wire/requestSchema";
import { oneOf, toBool, toInt, toItems, toList, toObject, toSerial, toText } from "../../base/read";
import { ask } from "../../base/requests/ask";
import { Session } from "../../base/session/Session";
import { type Order, readOrderState } from "../../kit/orders/Order";
import { readServiceType } from "../../kit/orders/serviceTypeName";

/** The current order between the user and another person. */
export type ChatOrder = NonNullable<ReturnType<typeof readOrder>>;

function readOrder(state: Order["state"], sent: UnknownFields<SentOrder>) {
  const skill = toObject(sent.skill);
  const isPaid = toInt(sent.ispay) > 0;
  return {
    id: toSerial(sent.id),
    by: toInt(sent.to) === Session.uid ? ("companion" as const) : ("buyer" as const),
    state,
    isPaid,
    /** Above 0: the order is paid with gifts. */
    version: toInt(sent.version),
    mayRate: toInt(sent.iscomplete) === 2 && isPaid && toInt(sent.vote) === 1,
    /** Whether the companion may ask to begin again after the buyer has refused. */
    mayBeginAgain: toBool(sent.godsr),
    /** The start of the order, in seconds. */
    begin: toInt(sent.begin_time),
    num: toInt(sent.num),
    /** In whole cents. */
    money: toInt(sent.money),
    gifts: toItems(sent._gift, ({ gid, num, name }) => ({ id: toInt(gid), num: toInt(num), name: toText(name) })),
    skill: { icon: toText(skill.icon), name: toText(skill.name), type: readServiceType(skill.type) },
  };
}

/** Loads the current order. Undefined if there is none. */
export async function loadChatOrder(targetId: number, signal: AbortSignal): Promise<ChatOrder | undefined> {
  const form: RequestFields["order/getChatOrders"] = { type: "private", targetId, gid: 0 };
  const { status, state: word, data } = toObject(await ask("order/getChatOrders", { form, signal, tries: 3 }));
  const [sent, state] = [toObject(toList(data)[0] ?? data), readOrderState(word)];
  const isOver = toInt(status) < 0 || state === "cancel" || state === "reject";
  return isOver || !toSerial(sent.id) ? undefined : readOrder(state, sent);
}

const icecream = 5;

/** The gifts in the user's bag that are of the suggested kind. */
export interface SuggestedGiftStock {
  count: number;
  isCoupon: boolean;
}

export async function loadSuggestedGiftStock(signal: AbortSignal): Promise<SuggestedGiftStock> {
  const offers = toItems(await ask("room/giftConfig/", { query: { display: "chat", version: 2 }, signal }), (offer) => offer);
  const { cid, cnum, ctype } = toObject(offers.find(({ id }) => toInt(id) === icecream));
  const type = oneOf(giftPaymentItems, ctype);
  const isStock = toInt(cid) > 0 && (type === "gift" || type === "coupon");
  return { count: isStock ? toInt(cnum) : 0, isCoupon: type === "coupon" };
}
