import type { TruthQuestion } from "../../../../wire/im";
import type { Serial } from "../../../../wire/requestSchema";
import { toInt, toItems, toObject, toSerial, toText } from "../../../base/read";
import { ask } from "../../../base/requests/ask";

/** Loads the states of orders that companions may take. 0: open. */
export const loadOrderStates = async (ids: readonly Serial[]) =>
  toItems(await ask("room/checkOrder", { form: { ids } }), ({ id, state }) => ({
    id: toSerial(id),
    state: toInt(state),
  }));

/** Tells the service that the user would like to take an order. Returns the order's state, 0: open. */
export async function claimOrder(id: Serial): Promise<number> {
  const [order] = toItems(await ask("room/checkOrder", { form: { ids: [id], type: "click" } }), ({ state }) => toInt(state));
  return order ?? 0;
}

/** Answers an invitation to a game. Returns its new state, and the id of the message that stores it. */
export async function answerInvitation(messageId: number, token: string, accepts: boolean) {
  const data = toObject(await ask("game/inviteResponse", { form: { messageId, value: accepts, token } }));
  return { messageId: toInt(data.messageId), state: toInt(data.value) };
}

export const sendTruthAnswer = (senderId: string, type: TruthQuestion["type"], content: string) =>
  ask("question/answer", { form: { senderId: toInt(senderId), type, content, conversationType: "private" } });

/** Asks for an automatic answer, which arrives as a message. */
export const requestTopicAnswer = (id: number, service: string) => ask("auto/reply", { form: { id, service: toInt(service) } });
export const requestHumanAgent = (service: string, token: string) =>
  ask("auto/service", { form: { service: toInt(service), token } });

/** Loads the user's rating of the help. Empty if there is none. */
export const loadVote = async (uuid: string) => toText(await ask("auto/check", { form: { uuid } }));
export const voteOnAnswer = (uuid: string, sid: string, isGood: boolean) => ask("auto/vote", { form: { uuid, sid, ok: isGood } });
