import { eventCenter } from "../../../../base/events";
import { loginLife } from "../../../../base/session/loginLife";
import { Im } from "../../../../link/im/Im";
import { ownSender } from "../../../../link/im/invitationsApi";
import { MessageContent } from "../../../../link/im/MessageContent";
import { requestTopicAnswer } from "../cardsApi";

/** Adds the question to the chat as the user's own message, on this device only. The answer arrives as a message. */
export async function sendHelpDeskQuestion(service: string, id: number, subject: string) {
  const login = loginLife();
  const extra = JSON.stringify({ type: "auto-chat-reply", id });
  const draft = new MessageContent({ type: "text", user: ownSender(), content: subject, extra, sentStatus: "SENT" });
  // inserted before the request, or else the answer would stand above it
  const message = await Im.insertMessage("private", service, draft);
  try {
    await requestTopicAnswer(id, service);
  } catch (error) {
    if (message && !login.aborted) await Im.deleteMessages([message.messageId]);
    throw error;
  }
  if (message) eventCenter.emit("im.message.sent", { messageId: message.messageId, left: 0 });
}
