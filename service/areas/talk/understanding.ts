import { parseBotTexts } from "../../world/texts";
import { clarifyingQuestions, followUpsTo } from "./followUps";
import { classifyLine, isChoice, isGrief, isJoy, isQuestion, isTale, type LineIntents, likeliestIntent } from "./heard";
import { type Match, matchSections, toMatch } from "./matchSections";
import { reactionsTo } from "./reactionsTo";
import { subjectSections, subjectsLike } from "./subjectSections";
import choicesText from "./texts/choices.txt?raw";
import mannersText from "./texts/manners.txt?raw";
import repliesText from "./texts/replies.txt?raw";

/** Greetings, other fixed forms, and messages that must never be misunderstood. */
const manners = parseBotTexts(mannersText);
/** Replies to a user who has answered a question of the simulated person. */
const replies = parseBotTexts(repliesText);
/** Replies to questions that offer a choice, such as "tea or coffee". */
const choices = parseBotTexts(choicesText);

/** Laughter and greetings at the beginning of a longer message. The reply is about the rest. */
const laughter = /^[哈嘿嘻呵h]{2,}[\s，。！~～]*(?=.{4})/i;
const greeting =
  /^((((大家|各位|你们|诸位|你|您)好|(大家|各位)?(早上|中午|下午|晚上)好|早安?|hi|hello|嗨|哈[喽啰])(呀|啊|大家|各位)?)[\s，。！~～]+)+(?=.{3})/i;

/** Openings that only ask for attention: `我跟你讲`. */
const attention = /^[哎诶欸]?(我?(跟|和|给)你(讲|说)(个事|件事)?|告诉你(个事|件事)?|你(知道吗|敢信吗?))[\s，：！]*(?=.{5})/;

/** A statement followed by "and you?": `我养了只猫，你呢` asks `你养了只猫吗`. */
const toldAndAsked = /^我?([^，。！？]{2,12})[，。\s]+你呢？*$/;

/** A question about something forgotten: `你刚说你住哪来着` asks `你住哪`. */
const forgotten = /^你(?:刚刚?|刚才|之前|上次|昨天)?说你?(?!什么|啥|的)([^我]+?)来着[？。]*$/;

/** The main part of a message, without greetings, laughter and other openings. Makes indirect questions direct. */
const pointOf = (line: string) =>
  line
    .replace(greeting, "")
    .replace(laughter, "")
    .replace(attention, "")
    .replace(toldAndAsked, "你$1吗")
    .replace(forgotten, "你$1");

/** Whether a message ends with "and you?". */
export const asksBack = (text: string) => /你呢？?$/.test(text);

const isFunny = ({ lines }: { lines: readonly { text: string }[] }) => lines.some(({ text }) => /哈哈|嘿嘿/.test(text));

/** The state of a talk. `mood`: the kind of the user's last story; `asked`: what the simulated person has asked him. */
export interface Talk {
  subject: string;
  mood?: string | undefined;
  asked: string;
  /** The last text of the simulated person about a subject. */
  spoken?: string | undefined;
}

/** From this fit on a message is about a new subject, even after a question. */
const newMatter = 0.75;
/** Below this fit a short question may be about the last subject. */
const clearMatter = 0.8;
/** From this fit on hardly any other subject can be meant. */
const unmistakable = 1.05;

/** Interprets an unclear message by the mood of the talk. After grief the mood alone counts. */
function within(heard: LineIntents, mood: string): LineIntents {
  const sure = isGrief(mood) ? 0 : (heard.get(likeliestIntent(heard)) ?? 0);
  return new Map([...heard].map(([sort, chance]) => [sort, chance * sure + (sort === mood ? 1 - sure : 0)]));
}

const mattersNamed = (wanted: string) => subjectSections.filter(({ name }) => name === wanted).map(toMatch);

/** Sections that reply to a user's answer. If he may have changed the subject, only short and plain answers count. */
function repliesTo(asked: string, text: string, isNewMatter: boolean): Match[] {
  const parts = replies.filter(({ name }) => name === asked);
  const matches = matchSections(parts, text);
  if (isNewMatter) return matches.filter(({ found }) => text.length < 6 && !found.groups);
  return [...matches, ...parts.filter(({ words }) => !words).map(toMatch)];
}

/** All sections that may reply to a message, the best first, and the new mood of the talk. */
export function understand(
  line: string,
  { subject, mood, asked, spoken = "" }: Talk,
): { matches: Match[]; mood: string | undefined } {
  const text = pointOf(line);
  const alone = classifyLine(text);
  const isAsking = isQuestion(alone);
  const isGood = isJoy(likeliestIntent(alone));
  const isAfterword = mood !== undefined && text.length < 8 && !/你|谢|哈/.test(text) && !isAsking && !isGood;
  const isMourning = mood !== undefined && isGrief(mood) && !isGood;
  const heard = isAfterword ? within(alone, mood) : alone;

  const likely = subjectsLike(text, alone).filter(({ part }) => !(isMourning && isFunny(part)));
  const fitting = [...likely, ...reactionsTo(heard, isMourning)].sort((one, other) => other.fit - one.fit);
  const isNewMatter = likely.some(({ fit }) => fit > newMatter);
  const isClear = likely.some(({ fit }) => fit >= clearMatter);
  const isReply = text.length < 12 && (asksBack(line) || !isAsking);
  const matches = [
    ...matchSections(manners, text),
    // after bad news, a short message still belongs to the same subject
    ...(isMourning && isAfterword ? mattersNamed(subject) : []),
    // a user who has just been told about this subject asks `你呢` only to be polite
    ...(asksBack(line) && asked !== subject ? mattersNamed(`${asked || subject}？`) : []),
    ...followUpsTo(spoken, line),
    ...(isReply ? repliesTo(asked, text, isNewMatter) : []),
    ...fitting.filter(({ fit }) => fit > unmistakable),
    ...(isChoice(heard) ? matchSections(choices, text) : []),
    ...(isAsking && !isClear ? clarifyingQuestions(spoken, text) : []),
    ...fitting,
  ];
  const sort = likeliestIntent(heard);
  return { matches, mood: isTale(sort) ? sort : mood };
}
