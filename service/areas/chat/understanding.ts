import { type Part, partsOf } from "./texts";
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
import rest from "./texts/rest.txt?raw";
import turns from "./texts/turns.txt?raw";

/** A part that may answer, and what its words found. */
export interface Match {
  part: Part;
  found: RegExpExecArray | undefined;
}

type Found = Match & { found: RegExpExecArray };

/** Whoever says good night wants no answer to what he was asked. */
const manners = partsOf(courtesies);
/** Of two that find as much the first is taken. */
const happenings = partsOf(events);
const parts = [...happenings, ...[company, turns, habits, people, moods, days, music, plays, starts].flatMap(partsOf)];
/** The first that fits is taken: forms of sentences, then anything. */
const forms = partsOf(rest);
/** Says nothing of what was told. */
export const isVague = ({ part }: Match) => forms.includes(part);
const subjects = parts.filter(({ isAnswer, words }) => !isAnswer && words);
const answers = [...parts, ...forms].filter(({ isAnswer }) => isAnswer);

/** Whoever laughs or greets and goes on wants to hear something about the rest. */
const laughter = /^[哈嘿嘻呵h]{2,}[\s，,。！!~～]*(?=.{4})/i;
const greeting =
  /^((((大家|各位|你们|诸位|你|您)好|(大家|各位)?(早上|中午|下午|晚上)好|hi|hello|嗨|哈[喽啰])(呀|啊|大家|各位)?)[\s，,。！!~～]+)+(?=.{4})/i;

/** `没什么` and `谁都` ask nothing. */
const notAsking = /[没不都].{0,4}(什么|怎么|谁|哪)|(什么|谁|哪里?)都/;
const asking = /[?？吗]$|[了过]没有?[呀啊呢]?$|你.*呢$|什么|怎么|为啥|哪|谁|几[岁点个次年天遍]|多[大高少久]/;
export const isQuestion = (text: string) => asking.test(text.replace(notAsking, ""));

/** `你呢` asks for the same that was just told. */
export const asksBack = (text: string) => /你呢[？?]?$/.test(text);

function matching(parts: Part[], text: string): Found[] {
  return parts.flatMap((part) => {
    const found = part.words?.exec(text);
    return found ? [{ part, found }] : [];
  });
}

/** What is said of a particular thing goes before what is said of all, and what happened before where it did. */
const weight = ({ part, found }: Found) => found[0].length + (happenings.includes(part) ? 1 : 0);

/** Whatever may answer a line, the best first. `asked` is what the other one wanted to know, `last` what was said before. */
export function understand(said: string, subject: string, asked: string, last: string): Match[] {
  const text = said.replace(greeting, "").replace(laughter, "");
  const replies = answers.filter(({ name }) => name === asked);
  const toAnswer = matching(replies, text);
  const toSubject = matching(subjects, text).sort((one, other) => weight(other) - weight(one));
  // who was told already says it only to be polite
  const back = asksBack(text) && asked !== subject ? `${asked || subject}？` : "";
  return [
    ...matching(manners, text),
    ...subjects.filter(({ name }) => name === back).map((part) => ({ part, found: toAnswer[0]?.found })),
    ...(isQuestion(text)
      ? [...toSubject, ...toAnswer.filter((one) => isPlain(one) && one.found[0].length > 1)]
      : told(text, subject, toAnswer, toSubject)),
    ...replies.filter(({ words }) => !words && !isQuestion(text)).map((part) => ({ part, found: undefined })),
    ...forms.flatMap((part) => {
      // sad words are not forgotten with the next line
      const [match] = part.isAnswer ? [] : matching([part], part.name.startsWith("刚才") ? `${last} ${text}` : text);
      return match ?? [];
    }),
  ];
}

/** It takes none of the other one's words for an answer to what was asked. */
const isPlain = ({ part, found }: Found) => !found.groups && part.words?.source !== ".";

/** Who was asked something may speak of another thing: what is sure goes before what could be anything. */
function told(text: string, subject: string, toAnswer: Found[], toSubject: Found[]): Match[] {
  const isSure = (one: Found) => isPlain(one) && (one.found[0].length > 1 || text.length < 6);
  const isOld = ({ part }: Found) => part.name.replace("？", "") === subject;
  const isLong = ({ found }: Found) => found[0].length > 2;
  const isAny = ({ part }: Found) => part.words?.source === ".";
  const news = toSubject.filter((one) => !isOld(one));
  return [
    ...toAnswer.filter(isSure),
    ...news.filter(isLong),
    ...toAnswer.filter((one) => !isSure(one) && !isAny(one)),
    ...news.filter((one) => !isLong(one)),
    ...toAnswer.filter(isAny),
    ...toSubject.filter(isOld),
  ];
}
