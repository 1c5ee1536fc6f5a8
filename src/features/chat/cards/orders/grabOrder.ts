import type { Serial } from "../../../../../wire/requestSchema";
import { getManager } from "../../../../base/managers";
import { fromJson, toBool, toInt, toObject } from "../../../../base/read";
import { Toast } from "../../../../kit/dialogs/Toast";
import type { MessageContent } from "../../../../link/im/MessageContent";
import { saveMessageAnswer } from "../../../../link/im/saveMessageAnswer";
import { abortIfLeft } from "../../../../toolkit/abortIfLeft";
import { sleep } from "../../../../toolkit/timers";
import { claimOrder, loadOrderStates } from "../cardsApi";
import { R } from "../R";

/** Whether the user has tapped the offer, and the last known state of its order. 0: open. */
export function grabStateOf({ inlineExtra }: MessageContent) {
  const { click, state } = toObject(fromJson(inlineExtra));
  return { clicked: toBool(click), state: Math.max(0, toInt(state)) };
}

const keep = ({ messageId }: MessageContent, state: number) => saveMessageAnswer(messageId, { click: true, state });

let asked: Map<MessageContent, Serial> | undefined;

/** Checks whether the order is still open. Cards that come into view together share one request. */
export async function refreshGrabState(message: MessageContent, order: Serial) {
  if (asked) return void asked.set(message, order);
  const cards = (asked = new Map([[message, order]]));
  await sleep(50);
  asked = undefined;
  const states = new Map((await loadOrderStates([...new Set(cards.values())])).map(({ id, state }) => [id, state]));
  for (const [message, order] of cards) {
    const state = states.get(order) ?? 0;
    if (state > 0) await keep(message, state);
  }
}

async function take(message: MessageContent, order: Serial) {
  const state = await claimOrder(order);
  await keep(message, state);
  return state;
}

/** Claims the order, and opens the room where the buyer waits if the order is still open. */
export async function grabOrder(message: MessageContent, order: Serial, rid: number) {
  const state = grabStateOf(message).state || (await abortIfLeft(take(message, order)));
  if (state) Toast.show(R.string("chat_sendorder_overed"));
  else if (rid > 0) getManager("room").openChatRoomScreenShow(rid);
}
