import type { GameResponse } from "../../../../../wire/cards";
import type { Words } from "../../../../../wire/replies";
import { fromJson, toInt, toMap, toText } from "../../../../base/read";
import { extraOf } from "../../../../link/im/cards";
import { Im } from "../../../../link/im/Im";
import { keepState } from "./invitation";

/** The other one has answered: writes it into one's own invitation, whether its chat is open or not. */
export async function hearResponse(notice: Record<string, unknown>) {
  const { type, rid, value }: Words<GameResponse> = toMap(fromJson(toText(toMap(notice.content).extra)));
  if (type !== "game.response") return;
  const near = await Im.getHistoryMessages("private", toText(notice.targetId), toInt(notice.messageId), 100);
  const invitation = near.find((message) => message.messageDirection !== "RECEIVE" && extraOf(message).rid === rid);
  if (invitation) await keepState(invitation, toInt(value));
}
