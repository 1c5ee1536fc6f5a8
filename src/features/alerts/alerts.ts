import { conversationTypes } from "../../../wire/im";
import type { Untrusted } from "../../../wire/replies";
import { airRoles, type OnAirNotice } from "../../../wire/rewards";
import type { EventMap } from "../../base/events";
import { getManager } from "../../base/managers";
import { Badge } from "../../base/phone/Badge";
import { System } from "../../base/phone/System";
import { Util } from "../../base/phone/Util";
import { oneOf, toInt, toObject, toText } from "../../base/read";
import { appNavigatorObserver } from "../../base/reports/appNavigatorObserver";
import { Session } from "../../base/session/Session";
import { DropDownAlert } from "../../kit/dialogs/DropDownAlert";
import { extraOf, messageKindOf } from "../../link/im/cards";
import { Im } from "../../link/im/Im";
import type { MessageContent } from "../../link/im/MessageContent";
import { R } from "./R";

/** Opens the room or the chat that an alert is about, even if newer messages have arrived. */
function openTarget(target: Record<string, unknown>) {
  const rid = toInt(target.rid);
  if (rid > 0) return getManager("room").openChatRoomScreenShow(rid);
  const type = oneOf(conversationTypes, target.conversationType, "private");
  return getManager("chat").openUserChatScreen({ type, targetId: toInt(target.targetId), title: "" });
}

/** Whether a message is about a call. Calls ring by themselves, so they need no alert. */
function isCall(message: MessageContent) {
  const kind = messageKindOf(message);
  return message.type === "text" && (kind === "phone" || kind === "live");
}

/** Whether a message is about an order. The service writes its text, so an alert may show it. */
const isOfOrder = (message: MessageContent) =>
  System.isChatOrderNotify(toInt(message.senderId)) ||
  (/^(info|text)$/.test(message.type ?? "") && messageKindOf(message) === "order");

/** Whether a message answers an invitation to a game. No alert is needed, as the game opens or a toast is shown. */
const isOfGame = (message: MessageContent) => message.type === "info" && messageKindOf(message) === "game.response";

/** Whether a message is about what the user himself has done in a group or a family. */
const isOwnStep = (message: MessageContent) => message.type === "info" && toInt(extraOf(message).by) === Session.uid;

/** Whether the user needs no alert, because he is in a chat or completes his profile. */
const isBusy = () => /^\/(userChat|loginProfile|intersetSet)/.test(appNavigatorObserver.getLast());

/** Shows an alert for a message. Returns false if the message needs none, so that the caller tries an older one. */
export async function showMessageAlert({ messageId, message }: EventMap["im.message.received"]): Promise<boolean> {
  const { conversationType, targetId } = message;
  const { uid } = Session;
  const content = await Im.getMessage(messageId);
  if (conversationType === "chatroom" || content.messageDirection === "SEND" || isCall(content)) return false;
  if (
    oneOf(conversationTypes, conversationType) === "group" &&
    !(await Im.getConversationNotificationStatus("group", toText(targetId)))
  )
    return false;
  if (uid !== Session.uid) return true;
  const text = (isOfOrder(content) && content.content) || R.string("alert_message");
  if (!Util.isAppActive) {
    const notice = { id: 0, title: Util.appName, body: text, payload: JSON.stringify({ __page: "chage" }) };
    await Badge.presentLocationNotification(notice).catch(() => {}); // the user may have turned notifications off
    return true;
  }
  if (isOfGame(content) || isOwnStep(content)) return false;
  const icon = content.user?.portraitUri ?? "";
  if (!isBusy()) void DropDownAlert.show("info", "", text, { icon, onClick: () => openTarget(message) });
  return true;
}

const texts = { owner: "alert_owner", radio: "alert_radio", reception: "alert_reception" } as const;

export function showOnAirAlert(data: Untrusted<OnAirNotice>) {
  const followed = toObject(data);
  const key = texts[oneOf(airRoles, followed.type, "reception")];
  const text = R.string(key, toText(followed.name), R.string(toInt(followed.sex) === 1 ? "alert_him" : "alert_her"));
  void DropDownAlert.show("info", "", text, { onClick: () => openTarget(followed) });
}
