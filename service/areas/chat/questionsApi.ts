/*
 * Serves the truth questions: a user draws one for a group or for somebody he may reach, and
 * whoever was asked closes it by answering.
 */
import { api } from "../../server/api";
import { Refusal } from "../../world/Refusal";
import { isIssuedExtra, noteIssuedExtra, registerSendableExtra } from "./kinds";
import { mayReach } from "./rules";
import { truthQuestions } from "./truthQuestions";

for (const kind of ["true_word_normal", "true_word_private", "true_word_private_invite"] as const)
  registerSendableExtra(kind, isIssuedExtra);
for (const kind of ["true_word_open", "true_word_answer"] as const) registerSendableExtra(kind);

api("question/get", ({ me, form: { type, targetId, conversationType } }) => {
  if (conversationType !== "private") return noteIssuedExtra(me.uid, truthQuestions.draw(type));
  if (!mayReach(me, targetId)) throw new Refusal("暂时无法向对方提问");
  const question = truthQuestions.ask(me.uid, targetId, type);
  // While the last question to this user is unanswered, `ask` returns undefined; that goes back as
  // it is, and nothing is noted as issued.
  return question && noteIssuedExtra(me.uid, question);
});

api("question/openquestion", () => ({ content: truthQuestions.draw("true_word_open").content }));

// The caller is the one who was asked, so `senderId` is the asker, under whose uid the open
// question is kept.
api("question/answer", ({ me, form: { senderId } }) => truthQuestions.answer(senderId, me.uid));
