import { parseBotTexts } from "../../world/texts";
import { askBack, followUpsTo } from "./followUps";
import { hearLine, isChoice, isGrief, isJoy, isQuestion, isTale, type LineIntents, likeliestIntent } from "./heard";
import { matters, mattersLike } from "./matters";
import { type Match, partsFor, toMatch } from "./partsFor";
import { reactionsTo } from "./reactions";
import formsText from "./texts/forms.txt?raw";
import mannersText from "./texts/manners.txt?raw";
import repliesText from "./texts/replies.txt?raw";

/** What has a form of its own, and what must never be mistaken. */
const manners = parseBotTexts(mannersText);
/** To what somebody says when he was asked. */
const replies = parseBotTexts(repliesText);
/** Whoever is to choose names his choice. */
const forms = parseBotTexts(formsText);

/** Whoever laughs or greets and goes on wants to hear something about the rest. */
const laughter = /^[哈嘿嘻呵h]{2,}[\s，。！~～]*(?=.{4})/i;
const greeting =
  /^((((大家|各位|你们|诸位|你|您)好|(大家|各位)?(早上|中午|下午|晚上)好|早安?|hi|hello|嗨|哈[喽啰])(呀|啊|大家|各位)?)[\s，。！~～]+)+(?=.{3})/i;

/** So somebody begins to tell: `我跟你讲`. */
const attention = /^[哎诶欸]?(我?(跟|和|给)你(讲|说)(个事|件事)?|告诉你(个事|件事)?|你(知道吗|敢信吗?))[\s，：！]*(?=.{5})/;

/** `我养了只猫，你呢` asks `你养了只猫吗`. */
const toldAndAsked = /^我?([^，。！？]{2,12})[，。\s]+你呢？*$/;

/** Who has forgotten it asks again: `你刚说你住哪来着` is `你住哪`. */
const forgotten = /^你(?:刚刚?|刚才|之前|上次|昨天)?说你?(?!什么|啥|的)([^我]+?)来着[？。]*$/;

/** What a line is about, without what only leads to it. */
const pointOf = (line: string) =>
  line
    .replace(greeting, "")
    .replace(laughter, "")
    .replace(attention, "")
    .replace(toldAndAsked, "你$1吗")
    .replace(forgotten, "你$1");

/** `你呢` asks for the same that was just told. */
export const asksBack = (text: string) => /你呢？?$/.test(text);

const isFunny = ({ lines }: { lines: readonly { text: string }[] }) => lines.some(({ text }) => /哈哈|嘿嘿/.test(text));

/** What two are at: `mood` is of which sort the last story was, `asked` what the other one wanted to know. */
export interface Talk {
  subject: string;
  mood?: string | undefined;
  asked: string;
  /** What the one who answers spoke of last, in his words. */
  spoken?: string | undefined;
}

/** A matter that fits so well is a new one, even after a question. */
const newMatter = 0.75;
/** A few words that fit no matter so well may ask on about the last one. */
const clearMatter = 0.8;
/** Hardly another matter has such words. */
const unmistakable = 1.05;

/** As far as a few words leave it open, they belong to what was told before. Whoever mourns still does. */
function within(heard: LineIntents, mood: string): LineIntents {
  const sure = isGrief(mood) ? 0 : (heard.get(likeliestIntent(heard)) ?? 0);
  return new Map([...heard].map(([sort, chance]) => [sort, chance * sure + (sort === mood ? 1 - sure : 0)]));
}

const mattersNamed = (wanted: string) => matters.filter(({ name }) => name === wanted).map(toMatch);

/** If a line may be about a new matter, it answers the question only with a few words that name nothing. */
function repliesTo(asked: string, text: string, isNewMatter: boolean): Match[] {
  const parts = replies.filter(({ name }) => name === asked);
  const matches = partsFor(parts, text);
  if (isNewMatter) return matches.filter(({ found }) => text.length < 6 && !found.groups);
  return [...matches, ...parts.filter(({ words }) => !words).map(toMatch)];
}

/** Whatever may answer a line, the best first, and the mood of the talk from then on. */
export function understand(
  line: string,
  { subject, mood, asked, spoken = "" }: Talk,
): { matches: Match[]; mood: string | undefined } {
  const text = pointOf(line);
  const alone = hearLine(text);
  const isAsking = isQuestion(alone);
  const isGood = isJoy(likeliestIntent(alone));
  const isAfterword = mood !== undefined && text.length < 8 && !/你|谢|哈/.test(text) && !isAsking && !isGood;
  const isMourning = mood !== undefined && isGrief(mood) && !isGood;
  const heard = isAfterword ? within(alone, mood) : alone;

  const likely = mattersLike(text, alone).filter(({ part }) => !(isMourning && isFunny(part)));
  const fitting = [...likely, ...reactionsTo(heard, isMourning)].sort((one, other) => other.fit - one.fit);
  const isNewMatter = likely.some(({ fit }) => fit > newMatter);
  const isClear = likely.some(({ fit }) => fit >= clearMatter);
  const isReply = text.length < 12 && (asksBack(line) || !isAsking);
  const matches = [
    ...partsFor(manners, text),
    // whoever mourns needs no other answer to a few more words
    ...(isMourning && isAfterword ? mattersNamed(subject) : []),
    // who was told already says it only to be polite
    ...(asksBack(line) && asked !== subject ? mattersNamed(`${asked || subject}？`) : []),
    ...followUpsTo(spoken, line),
    ...(isReply ? repliesTo(asked, text, isNewMatter) : []),
    ...fitting.filter(({ fit }) => fit > unmistakable),
    ...(isChoice(heard) ? partsFor(forms, text) : []),
    ...(isAsking && !isClear ? askBack(spoken, text) : []),
    ...fitting,
  ];
  const sort = likeliestIntent(heard);
  return { matches, mood: isTale(sort) ? sort : mood };
}
