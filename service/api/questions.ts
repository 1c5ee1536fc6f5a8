import { questions } from "../im/questions";
import { api } from "../server/api";
import { accounts } from "../world/accounts";
import { Refusal } from "../world/Refusal";

api("question/get", ({ me, form }) => {
  const { type = "", targetId = "", conversationType } = form;
  if (conversationType !== "private") return questions.draw(type);
  if (!accounts.get(Number(targetId))) throw new Refusal("用户不存在");
  return questions.ask(me.uid, Number(targetId), type);
});

api("question/openquestion", () => ({ content: questions.draw("true_word_open").content }));

api("question/answer", ({ me, form }) => questions.answer(Number(form.senderId), me.uid));
