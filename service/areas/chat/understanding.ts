import { feelingIn, feelings, speaksOf } from "./feelings";
import { goesOn } from "./goesOn";
import { asksBack, isQuestion } from "./isQuestion";
import { type Found, type Match, partsFor } from "./partsFor";
import { type Part, partsOf } from "./texts";
import advices from "./texts/advice.txt?raw";
import forms from "./texts/asked.txt?raw";
import company from "./texts/company.txt?raw";
import days from "./texts/days.txt?raw";
import events from "./texts/events.txt?raw";
import habits from "./texts/habits.txt?raw";
import courtesies from "./texts/manners.txt?raw";
import moods from "./texts/moods.txt?raw";
import music from "./texts/music.txt?raw";
import starts from "./texts/openings.txt?raw";
import people from "./texts/people.txt?raw";
import plays from "./texts/plays.txt?raw";
import remarks from "./texts/rest.txt?raw";
import turns from "./texts/turns.txt?raw";

/** Whoever says good night wants no answer to what he was asked. */
const manners = partsOf(courtesies);
/** Of two that find as much the first is taken. */
const happenings = partsOf(events);
const parts = [...happenings, ...[company, turns, habits, people, moods, days, music, plays, starts].flatMap(partsOf)];
/** The first that fits is taken: forms of sentences, then anything. Who needs advice does not always ask for it. */
const [advice = [], asked = [], rest = []] = [advices, forms, remarks].map(partsOf);
const vague = [...advice, ...asked, ...feelings, ...rest];
/** Says nothing of what was told. */
export const isVague = ({ part }: Match) => vague.includes(part);
const subjects = parts.filter(({ isAnswer, words }) => !isAnswer && words);
const answers = [...parts, ...vague].filter(({ isAnswer }) => isAnswer);
const open = (parts: Part[]) => parts.filter(({ isAnswer }) => !isAnswer);
const toQuestions = open([...advice, ...asked]);
const toNews = open([...advice, ...rest]);

/** Whoever laughs or greets and goes on wants to hear something about the rest. */
const laughter = /^[哈嘿嘻呵h]{2,}[\s，,。！!~～]*(?=.{4})/i;
const greeting =
  /^((((大家|各位|你们|诸位|你|您)好|(大家|各位)?(早上|中午|下午|晚上)好|hi|hello|嗨|哈[喽啰])(呀|啊|大家|各位)?)[\s，,。！!~～]+)+(?=.{3})/i;

/** What is said of a particular thing goes before what is said of all, and what happened before where it did. */
const weight = ({ part, found }: Found) => found[0].length + (happenings.includes(part) ? 1 : 0);
const heaviestFirst = (found: Found[]) => found.sort((one, other) => weight(other) - weight(one));

/** Whatever may answer a line, the best first. `asked` is what the other one wanted to know, `last` what was said before. */
export function understand(said: string, subject: string, asked: string, last: string): Match[] {
  const text = said.replace(greeting, "").replace(laughter, "");
  const replies = answers.filter(({ name }) => name === asked);
  return [
    ...partsFor(manners, text),
    ...(isQuestion(text) ? toAsked(text, replies, subject, asked) : toTold(text, replies, subject, last)),
  ];
}

/** A small word in a long line is seldom what it is about. */
const isMain = ({ found }: Found, text: string) => found[0].length * 3 >= text.length;
/** Who wants to know what to do hears what there is to say of the thing. */
const advising = /怎么|咋|办法|该|推荐|帮|合适/;

const isOfHim = ({ part }: Match) => part.name.endsWith("？");

/** `你说我穿什么` asks for advice, and nothing of who gives it. */
const ofYou = /你(?![说看猜]我|觉得我)/;

/** Who is asked of himself answers that, and does not talk of a thing that was named with it. */
function toAsked(text: string, replies: Part[], subject: string, asked: string): Match[] {
  const toAnswer = partsFor(replies, text);
  const toSubject = heaviestFirst(
    partsFor(subjects, text).filter((one) => isOfHim(one) || advising.test(text) || isMain(one, text)),
  );
  const toForms = partsFor(toQuestions, text);
  // who was told already says it only to be polite
  const back = asksBack(text) && asked !== subject ? `${asked || subject}？` : "";
  const own = ofYou.test(text) ? [...toSubject.filter(isOfHim), ...toForms.filter(({ part }) => part.name[0] === "你")] : [];
  return [
    ...subjects.filter(({ name }) => name === back).map((part) => ({ part, found: toAnswer[0]?.found })),
    ...own,
    ...toSubject,
    ...toAnswer.filter((one) => isPlain(one) && one.found[0].length > 1),
    ...toForms,
  ];
}

/** It takes none of the other one's words for an answer to what was asked. */
const isPlain = ({ part, found }: Found) => !found.groups && part.words?.source !== ".";

/** He speaks of the other one, or wants something of him. */
const toOther = /你|^(陪|带|来|加|发|见|约|听|唱|讲|说)|吧$/;

/** So short, and of nothing that has an answer of its own: it can only be one to what was asked. */
const isReply = (text: string) => text.length < 6 && !/你|^(他|她|刚|我们|我[是有在刚])|[了过，。]/.test(text);

/** So little right after something sad still belongs to it, unless it says that this is over. */
const isAfterword = /^(?!虽然|不过|但|可|好|那|.*([来好]了|想|打算|准备))[^你]{1,7}$/;

function afterwords(text: string, last: string): Match[] {
  const before = isAfterword.test(text) ? feelingIn(last.split(" ").at(-1) ?? "")?.part.name : undefined;
  return feelings.filter(({ isAnswer, name }) => isAnswer && name === before).map((part) => ({ part, found: undefined }));
}

function toTold(text: string, replies: Part[], subject: string, last: string): Match[] {
  const feeling = feelingIn(text);
  const isMeant = (one: Found) => (feeling ? speaksOf(one, feeling) : isMain(one, text));
  const toSubject = partsFor(subjects, text).filter((one) => isMeant(one) && (!isOfHim(one) || toOther.test(text)));
  const isSame = !feeling && (goesOn(text, last) || (!toSubject.length && isReply(text)));
  return [
    ...inTurn(text, subject, partsFor(replies, text), heaviestFirst(toSubject), isSame),
    ...replies.filter(({ words }) => !words && isSame).map((part) => ({ part, found: undefined })),
    ...(feeling ? [feeling] : afterwords(text, last)),
    ...partsFor(toNews, text),
  ];
}

/** Who was asked something may speak of another thing: what is sure goes before what could be anything. */
function inTurn(text: string, subject: string, toAnswer: Found[], toSubject: Found[], isSame: boolean): Match[] {
  const isSure = (one: Found) => isPlain(one) && one.found[0].length * (isSame ? 6 : 3) >= text.length;
  const isOld = ({ part }: Found) => part.name.replace("？", "") === subject;
  const isLong = ({ found }: Found) => found[0].length > 2;
  const isAny = ({ part }: Found) => part.words?.source === ".";
  const news = toSubject.filter((one) => !isOld(one));
  const unsure = isSame ? toAnswer.filter((one) => !isSure(one)) : [];
  return [
    ...toAnswer.filter(isSure),
    ...news.filter(isLong),
    ...unsure.filter((one) => !isAny(one)),
    ...news.filter((one) => !isLong(one)),
    ...unsure.filter(isAny),
    ...toSubject.filter(isOld),
  ];
}
