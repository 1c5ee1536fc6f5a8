import { imErrorCodes } from "../../../../wire/im";
import { type EventMap, eventCenter } from "../../../base/events";
import { toInt } from "../../../base/read";
import type { ChatLines } from "../../../link/im/ChatLines";
import { extraOf, loadCards } from "../../../link/im/cards";
import { Im } from "../../../link/im/Im";
import { ownSender } from "../../../link/im/invitationsApi";
import { MessageContent } from "../../../link/im/MessageContent";

/** Errors after which a picture can never be sent. The notice replaces the message, as "send again" would always fail. */
const finalErrors: number[] = [imErrorCodes.damaged, imErrorCodes.tooLarge];

/** Explains in the conversation why a message was not sent, on this device only, until the message is sent after all. */
export function registerSendFailureNotices(lines: ChatLines) {
  const { type, targetId, life } = lines;
  const takeBack = async (failed: number) => {
    const notices = lines.messages.filter((line) => line.type === "info" && toInt(extraOf(line).failed) === failed);
    const ids = notices.map(({ messageId }) => messageId);
    if (ids.length && (await Im.deleteMessages(ids))) lines.remove(ids);
  };
  const explain = async ({ messageId, errCode, errMessage: reason }: EventMap["im.message.send.fail"]) => {
    const message = await Im.getMessage(messageId);
    if (!reason || message.conversationType !== type || message.targetId !== targetId) return;
    await takeBack(messageId); // removes the notice of an earlier failed attempt
    const extra = JSON.stringify({ failed: messageId });
    const notice = new MessageContent({ type: "info", user: ownSender(), content: reason, extra, sentStatus: "SENT" });
    const stored = await Im.insertMessage(type, targetId, notice);
    if (stored) await lines.read(stored.messageId);
    const isFinal = message.type === "image" && finalErrors.includes(errCode);
    if (stored && isFinal && (await Im.deleteMessages([messageId]))) lines.remove([messageId]);
  };
  eventCenter.addListener("im.message.send.fail", (failure) => void explain(failure).catch(reportError), life);
  eventCenter.addListener("im.message.sent", ({ messageId }) => void takeBack(messageId).catch(reportError), life);
  // preloads the notice's code, because there may be no connection when it is needed
  loadCards([new MessageContent({ type: "info" })]);
}
