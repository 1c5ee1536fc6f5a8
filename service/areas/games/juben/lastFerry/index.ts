import { type Clue, type Script, type ScriptQuestion, type ScriptRole, sectionsOf } from "../script";
import clueText from "./clues.txt?raw";
import cover from "./cover.svg?raw";
import meetings from "./meetings.txt?raw";
import story from "./public.txt?raw";
import stories from "./stories.txt?raw";
import talk from "./talk.txt?raw";
import truth from "./truth.txt?raw";

const people = [
  ["周船长", "m68", "开了二十六年船，江里的每块礁石都认得他。今晚的航海日志，有一个字他写了两遍。"],
  ["白露", "f21", "码头歌厅的驻唱，嗓子好，记性更好。船票是别人送的，她却说是自己买的。"],
  ["沈医生", "m8", "随船医生，从不离开他的药箱。停电的三分钟里，只有他说自己在睡觉。"],
  ["林晚", "f34", "报馆的摄影记者，眼镜后面什么都看得见。她说今晚一张照片也没有拍。"],
  ["顾老板", "m39", "茶行老板，押着四十箱茶过江。每一笔账他都记得清，只有两年前的那一笔，谁也没有听他算过。"],
  ["阿福", "m3", "船上唯一的伙计，十七岁，跑得比谁都快。问他看见了什么，他先看自己的袖口。"],
] as const;

const textOf = (text: string, name: string) => sectionsOf(text).find(([heading]) => heading === name)?.[1] ?? "";

const roles = people.map(([name, face, intro], index): ScriptRole => {
  const [story, meeting] = [stories, meetings].map((text) => textOf(text, name)) as [string, string];
  const linesOf = (kind: string) =>
    textOf(talk, name)
      .split("\n")
      .flatMap((line) => (line[0] === kind ? line.slice(2) : []));
  const sayings = { selfIntroduction: linesOf("介"), meeting: linesOf("桌") };
  return { id: index + 1, name, face, intro, story, meeting, sayings };
});

const scenes = ["🧭 驾驶舱", "🔑 头等舱", "🍷 餐厅", "⚓ 甲板", "💊 医务室", "🧳 货舱"].map((line, index) => {
  const [thing = "", name = ""] = line.split(" ");
  return { sid: index + 1, name, thing };
});

/** Clues are written as thing, name and text: "🔔 雾钟规程｜铜牌钉在舵轮旁……" */
const clues = sectionsOf(clueText)
  .flatMap(([heading, body]) => {
    const [turn, place] = heading.split(" ");
    const sid = scenes.find(({ name }) => name === place)?.sid ?? 0;
    return body.split("\n").map((line) => ({ line, sid, turn: Number(turn) }));
  })
  .map(({ line, ...where }, index): Clue => {
    const [, thing = "", name = "", text = ""] = /^(\S+) (.+?)｜(.+)$/.exec(line) ?? [];
    return { id: index + 1, ...where, thing, name, text };
  });

const question = (qid: number, text: string, answers: readonly string[], right: string): ScriptQuestion => {
  const options = answers.map((answer, index) => ({ id: qid * 10 + index + 1, text: answer }));
  return { qid, text, options, answer: options.find((option) => option.text === right)?.id ?? 0 };
};

export const lastFerry: Script = {
  jid: 1,
  name: "雾港末班船",
  intro:
    "一九三六年冬，末班渡轮离开雾港。船到江心，灯灭了三分钟。灯再亮时，船东罗先生倒在反锁的头等舱里。船上还有六个人，每人都少说了一句话。",
  roles,
  story,
  scenes,
  clues,
  searches: [3, 2],
  questions: [
    question(
      1,
      "谁杀了罗先生？",
      people.map(([name]) => name),
      "顾老板",
    ),
    question(2, "灯到底灭了多久？", ["三分钟", "五分钟", "七分钟", "十分钟"], "七分钟"),
    question(3, "头等舱的门是谁闩上的？", ["凶手", "罗先生自己", "白露", "林晚"], "罗先生自己"),
    question(4, "凶手怕罗先生说出什么？", ["谁偷了药", "谁改了报告", "谁醉酒开船", "谁卖的救生衣"], "谁卖的救生衣"),
  ],
  culprit: 5,
  truth,
  cover,
};
