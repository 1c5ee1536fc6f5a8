import { truncateText } from "../../../wire/truncateText";
import { type Account, accounts } from "../../world/accounts";
import { characterOf } from "../../world/characterOf";
import { persistentMap } from "../../world/kept";
import {
  type BotLine,
  canFillText,
  fillText,
  isUnheard,
  leastRecentlyHeard,
  noteHeard,
  parseBotTexts,
  type SlotValues,
} from "../../world/texts";
import type { Match } from "./matchSections";
import { solveArithmetic } from "./solveArithmetic";
import { findStatement, withStatement } from "./statements";
import openingsText from "./texts/openings.txt?raw";
import { asksBack, type Talk, understand } from "./understanding";

/** What a simulated person remembers of his talk with one user. */
interface Mind extends Talk {
  /** What the user told him, as values for slots. */
  told: SlotValues;
  /** The simulated person's last text. */
  own?: string;
  /** The user's statements about himself. */
  heard?: readonly string[];
}

export type SmallTalkLine = Pick<BotLine, "text" | "card">;
export type Opening = "朋友" | "陌生人" | "新来的" | "冷落" | "入群" | "欢迎" | "群聊";

/** The key consists of both user ids: the simulated person's, and the user's. */
const minds = persistentMap<string, Mind>("minds");
const openings = new Map(parseBotTexts(openingsText).map(({ name, lines }) => [name, lines]));

/** Words unfit for some talks: "host" and "manager" if a speaker is one, "welcome" and "first time here" for known users. */
const presumptions = ["房主", "管理", "欢迎", "第一次来"];
const presumesTooMuch = (text: string, facts: SlotValues) =>
  presumptions.some((words) => words in facts && facts[words] === undefined && text.includes(words));

/** Exchanges "you" and "I". */
const turned = (text?: string) => text?.replace(/[你我]/g, (word) => (word === "你" ? "我" : "你"));
/** How much of the last reply is remembered, in characters, for questions about it. */
const maxRemembered = 80;
const bare = (text: string) => text.replace(/[\s,.!?，。！？~～…啊呀吧呢哦啦嘛了的]+$/, "");

/** Whether a slot is about the user, such as `{你食}`. Its value is remembered for later texts. */
const isOfOther = (slot: string) => slot.startsWith("你");

/** Slot values from a user's message: the named groups that a section's pattern matched. */
function toldBy(found: Match["found"]): SlotValues {
  const pieces = Object.entries(found?.groups ?? {}).map(([slot, words = ""]) => [slot, bare(words)] as const);
  return Object.fromEntries(pieces.flatMap(([slot, words]) => (words ? [[slot, isOfOther(slot) ? words : turned(words)]] : [])));
}

const mindOf = ({ uid }: Account, to: number): Mind => minds.get(`${uid} ${to}`) ?? { subject: "", asked: "", told: {} };

function factsFor(who: Account, to: number): SlotValues {
  const other = accounts.get(to);
  const ofOther = { 你: other?.name, 你签: other?.sign || undefined, 私: "" };
  const isKnown = minds.has(`${who.uid} ${to}`);
  return { ...characterOf(who), ...ofOther, ...(isKnown && { 第一次来: undefined }), ...mindOf(who, to).told };
}

function tell(who: Account, to: number, { text, card }: BotLine, facts: SlotValues, mind: Mind): SmallTalkLine {
  const own = fillText(text, facts);
  minds.set(`${who.uid} ${to}`, { ...mind, own });
  noteHeard(text, [to]);
  return { text: own, card };
}

/** Whether the message already answers the question that a reply would ask back: `我属兔，你呢`. */
const hasTold = (text: string) => asksBack(text) || /[我俺].*你|你.*[我俺]/.test(text);

/** Removes the question from a reply to a user who has already answered it. */
const withoutQuestion = (line: BotLine): BotLine =>
  line.asks ? { ...line, text: line.text.replace(/[，。][^，。]*你[^，。]*$/, ""), asks: "" } : line;

/** Replaces Western punctuation, which some phones write, by Chinese. */
const inChinese = (text: string) =>
  text
    .replace(/,(?!\d)/g, "，")
    .replaceAll("?", "？")
    .replaceAll("!", "！");

interface Turn {
  /** Whether others have spoken since the simulated person's last question, so that the message does not answer it. */
  isOver?: boolean;
  /** Whether another simulated person also replies. This one then replies only if the subject is clear. */
  isSecond?: boolean;
}

/** The message without the name of `who`, the simulated person who reads it. */
function readBy(who: Account, line: string) {
  const words = inChinese(line.slice(0, 100)).replaceAll(who.name, ""); // names consist of words that would be misunderstood
  return words.replace(/^[@\s,，]+/, "").trim() || "在吗";
}

/** The reply of `who` to a message from `to`. `more`: slot values that depend on the place, such as `roomTalkSlots`. */
export function answerSmallTalk(
  who: Account,
  to: number,
  words: string,
  more: SlotValues = {},
  turn: Turn = {},
): SmallTalkLine | undefined {
  const text = readBy(who, words);
  const { told, own, heard = [], ...lastTalk } = mindOf(who, to);
  const talk: Talk = turn.isOver ? { subject: "", asked: "" } : lastTalk;
  const { subject, asked, spoken } = talk;
  const facts = { ...factsFor(who, to), 我说: own, 得数: solveArithmetic(text), 说过: turned(findStatement(heard, text)) };
  const { matches, mood } = understand(text, talk);

  const answer = ({ part, found }: Match, mayRepeat = part.name.endsWith("！")): SmallTalkLine | undefined => {
    const news = toldBy(found);
    const known: SlotValues = { ...facts, ...news, ...more };
    const asksAgain = ({ asks }: BotLine) => asks && (known[`你${asks}`] !== undefined || (asks === asked && asks !== "闲聊"));
    const suits = (line: BotLine) =>
      canFillText(line.text, known) &&
      !presumesTooMuch(line.text, known) &&
      !asksAgain(line) &&
      (mayRepeat || isUnheard(line.text, [to]));
    const lines = hasTold(text) ? part.lines.map(withoutQuestion) : part.lines;
    const line = leastRecentlyHeard(lines.filter(suits), ({ text }) => text, [to]);
    if (!line) return undefined;
    const topic = part.name.replace("？", "");
    // the user's next message may be his own answer to this question
    const mayFollow = part.name.endsWith("？") && !asksBack(text);
    const isMatter = part.examples.length > 0;
    return tell(who, to, line, known, {
      mood,
      spoken: isMatter ? truncateText(fillText(line.text, known), maxRemembered) : spoken,
      heard: withStatement(heard, text),
      subject: part.isAnswer ? subject : topic || subject,
      asked: line.asks || (mayFollow ? topic : ""),
      told: { ...told, ...Object.fromEntries(Object.entries(news).filter(([slot]) => isOfOther(slot))) },
    });
  };

  const isReaction = ({ part }: Match) => !part.name;
  for (const match of matches) {
    const said = turn.isSecond && isReaction(match) ? undefined : answer(match);
    if (said) return said;
  }
  const lastResort = turn.isSecond ? undefined : matches.at(-1);
  return lastResort && answer(lastResort, true);
}

/** Begins a talk with a text that is true and new to the user. Undefined if there is none. */
export function startSmallTalk(who: Account, to: number, opening: Opening, more: SlotValues = {}): SmallTalkLine | undefined {
  const facts = { ...factsFor(who, to), ...more };
  const lines = openings.get(opening)?.filter(({ text }) => isUnheard(text, [to]) && canFillText(text, facts)) ?? [];
  const line = leastRecentlyHeard(lines, ({ text }) => text, [to]);
  return line && tell(who, to, line, facts, { ...mindOf(who, to), asked: line.asks });
}
