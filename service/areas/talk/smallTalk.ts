import { truncateText } from "../../../wire/truncateText";
import { type Account, accounts } from "../../world/accounts";
import { characterOf } from "../../world/character";
import { persistentMap } from "../../world/kept";
import {
  type BotLine,
  canFill,
  fillText,
  isNew,
  leastRecentlyHeard,
  noteHeard,
  parseBotTexts,
  type SlotValues,
} from "../../world/texts";
import type { Match } from "./partsFor";
import { recall, remember } from "./recall";
import { sumIn } from "./sumIn";
import openingsText from "./texts/openings.txt?raw";
import { asksBack, type Talk, understand } from "./understanding";

/** What one person remembers of his talk with another. */
interface Mind extends Talk {
  /** What he was told, by the slots that tell it again. */
  told: SlotValues;
  /** His own last words. */
  own?: string;
  /** What the other one said of himself, in his words. */
  heard?: readonly string[];
}

export type SmallTalkLine = Pick<BotLine, "text" | "card">;
export type Opening = "朋友" | "陌生人" | "新来的" | "冷落" | "入群" | "欢迎" | "群聊";

/** By both numbers. */
const minds = persistentMap<string, Mind>("minds");
const openings = new Map(parseBotTexts(openingsText).map(({ name, lines }) => [name, lines]));

/** Who says these takes something for granted: that neither of the two is the owner or a manager, or that the other one is new. */
const presumptions = ["房主", "管理", "欢迎", "第一次来"];
const presumesTooMuch = (text: string, facts: SlotValues) =>
  presumptions.some((words) => words in facts && facts[words] === undefined && text.includes(words));

/** The same from the other one's side. */
const turned = (text?: string) => text?.replace(/[你我]/g, (word) => (word === "你" ? "我" : "你"));
/** As much of what he spoke of as a question may mean. */
const longestMatter = 80;
const bare = (text: string) => text.replace(/[\s,.!?，。！？~～…啊呀吧呢哦啦嘛了的]+$/, "");

/** These tell of the other one, in his own words, and are remembered. */
const isOfOther = (slot: string) => slot.startsWith("你");

/** What the slots of a part took. */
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

/** `我属兔，你呢` and `我这儿下雨了，你那边呢` have told already what they would be asked. */
const hasTold = (text: string) => asksBack(text) || /[我俺].*你|你.*[我俺]/.test(text);

/** For whoever told it already, and asked the same. */
const withoutQuestion = (line: BotLine): BotLine =>
  line.asks ? { ...line, text: line.text.replace(/[，。][^，。]*你[^，。]*$/, ""), asks: "" } : line;

/** Some phones write `,` and `?`, and mean the same. */
const inChinese = (text: string) =>
  text
    .replace(/,(?!\d)/g, "，")
    .replaceAll("?", "？")
    .replaceAll("!", "！");

interface Turn {
  /** Others have spoken since he asked something: this is no answer to it. */
  isOver?: boolean;
  /** Somebody else answers already: he speaks only if he has something to say of it. */
  isSecond?: boolean;
}

/** A line as `who` reads it. */
function readBy(who: Account, line: string) {
  const words = inChinese(line.slice(0, 100)).replaceAll(who.name, ""); // a name is full of words
  return words.replace(/^[@\s,，]+/, "").trim() || "在吗";
}

/** What somebody answers to a line of `to`. `more` are facts of the place where they talk: outside of rooms `roomFacts`. */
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
  const facts = { ...factsFor(who, to), 我说: own, 得数: sumIn(text), 说过: turned(recall(heard, text)) };
  const { matches, mood } = understand(text, talk);

  const answer = ({ part, found }: Match, mayRepeat = part.name.endsWith("！")): SmallTalkLine | undefined => {
    const news = toldBy(found);
    const known: SlotValues = { ...facts, ...news, ...more };
    const asksAgain = ({ asks }: BotLine) => asks && (known[`你${asks}`] !== undefined || (asks === asked && asks !== "闲聊"));
    const suits = (line: BotLine) =>
      canFill(line.text, known) &&
      !presumesTooMuch(line.text, known) &&
      !asksAgain(line) &&
      (mayRepeat || isNew(line.text, [to]));
    const lines = hasTold(text) ? part.lines.map(withoutQuestion) : part.lines;
    const line = leastRecentlyHeard(lines.filter(suits), ({ text }) => text, [to]);
    if (!line) return undefined;
    const topic = part.name.replace("？", "");
    const mayFollow = part.name.endsWith("？") && !asksBack(text); // who asked something often tells the same of himself
    const isMatter = part.examples.length > 0;
    return tell(who, to, line, known, {
      mood,
      spoken: isMatter ? truncateText(fillText(line.text, known), longestMatter) : spoken,
      heard: remember(heard, text),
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

/** Somebody begins to talk: with what is true and new, or not at all. */
export function startSmallTalk(who: Account, to: number, opening: Opening, more: SlotValues = {}): SmallTalkLine | undefined {
  const facts = { ...factsFor(who, to), ...more };
  const lines = openings.get(opening)?.filter(({ text }) => isNew(text, [to]) && canFill(text, facts)) ?? [];
  const line = leastRecentlyHeard(lines, ({ text }) => text, [to]);
  return line && tell(who, to, line, facts, { ...mindOf(who, to), asked: line.asks });
}
