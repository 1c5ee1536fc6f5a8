import { randomInt } from "node:crypto";
import type { TruthQuestion } from "../../../wire/im";
import { persistentMap } from "../../world/kept";
import { extraOf } from "./extraOf";
import { messageLog } from "./messageLog";

const pools: Partial<Record<TruthQuestion["type"], string>> = {
  true_word_normal: `
你最近一次哭是因为什么？|电影|想家|游戏连跪|早就忘了
如果明天放假，你最想做什么？|睡到自然醒|出门旅行|开黑一整天|约喜欢的人
手机里最常用的是？|聊天|游戏|音乐|相册
别人对你的第一印象通常是？|高冷|话痨|温柔|搞笑
最不能接受的食物？|香菜|苦瓜|折耳根|什么都吃`,
  true_word_private: `
你现在有喜欢的人吗？|有|没有|说不清|就是你
谈过几次恋爱？|0次|1次|2到3次|数不过来
会为了喜欢的人改变自己吗？|会|不会|看情况|已经改了
更喜欢主动还是被动？|主动|被动|互相|躺平
能接受异地恋吗？|能|不能|试试看|正在异地`,
  true_word_open: `
说一件你从没告诉过别人的小事
用三个词形容现在的自己
最近一次心动是什么时候？
如果可以回到过去，你想对自己说什么？
你手机相册里的第十张照片是什么？`,
};

/** The users who still have to answer a question, by the uid of the user who asked. */
const open = persistentMap<number, Map<number, 1>>("questions");

function draw(type: TruthQuestion["type"]): TruthQuestion {
  const lines = (pools[type] ?? pools.true_word_normal ?? "").trim().split("\n");
  const [content = "", ...answers] = lines[randomInt(lines.length)]?.split("|") ?? [];
  return { type, content, ...Object.fromEntries(answers.map((answer, index) => [`answer${index + 1}`, answer])) };
}

// Counts a question only once it has been sent, because a drawn one may get lost on its way to the asker.
messageLog.onSent(({ from, to, type, content }) => {
  const { type: kind = "", answer1 } = extraOf(content);
  if (type === "private" && answer1 && Object.hasOwn(pools, kind)) open.getOrCreateMap(from).set(to, 1);
});

export const truthQuestions = {
  draw,
  /** Draws a question for `other`. Returns undefined while he has not answered the last one. */
  ask: (asker: number, other: number, type: TruthQuestion["type"]) => (open.get(asker)?.has(other) ? undefined : draw(type)),
  answer: (asker: number, other: number) => void open.get(asker)?.delete(other),
};
