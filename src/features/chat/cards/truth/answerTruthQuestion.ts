import type { TruthQuestion } from "../../../../../wire/im";
import { eventCenter } from "../../../../base/events";
import { Session } from "../../../../base/session/Session";
import { Toast } from "../../../../kit/dialogs/Toast";
import { Im } from "../../../../link/im/Im";
import { ownSender } from "../../../../link/im/invitationsApi";
import { MessageContent } from "../../../../link/im/MessageContent";
import { saveMessageAnswer } from "../../../../link/im/saveMessageAnswer";
import { sendTruthAnswer } from "../cardsApi";
import { R } from "../R";

/** Sends the answer to the service and into the conversation. A question takes one answer. */
export async function answerTruthQuestion(question: MessageContent, kind: TruthQuestion["type"], chosen: string) {
  const { senderId, conversationType, targetId, messageId } = question;
  if (question.inlineExtra) return;
  if (senderId === `${Session.uid}`) return Toast.show(R.string("cant_answer_youself"));
  await sendTruthAnswer(senderId, kind, chosen);
  await saveMessageAnswer(messageId, { answer: chosen });
  const extra = JSON.stringify({ type: "true_word_answer" });
  const said = new MessageContent({ type: "text", user: ownSender(), content: chosen, extra });
  const id = await Im.sendMessage(conversationType ?? "private", targetId, said, R.string("true_word_push"));
  eventCenter.emit("im.message.sent", { messageId: id, left: 0 });
}
