import { answersTo, isVague, plainly, stillAt } from "./answersTo";
import { griefs, isFunny, joys, tales } from "./feelingFor";
import { asksBack, isQuestion } from "./isQuestion";
import { type Match, partsFor } from "./partsFor";
import { kinds } from "./said";
import { partsOf } from "./texts";
import courtesies from "./texts/manners.txt?raw";
import answers from "./texts/replies.txt?raw";

/** What has a form of its own, and what must never be mistaken. */
const manners = partsOf(courtesies);
/** To what somebody says when he was asked. */
const replies = partsOf(answers);

/** Whoever laughs or greets and goes on wants to hear something about the rest. */
const laughter = /^[哈嘿嘻呵h]{2,}[\s，,。！!~～]*(?=.{4})/i;
const greeting =
  /^((((大家|各位|你们|诸位|你|您)好|(大家|各位)?(早上|中午|下午|晚上)好|hi|hello|嗨|哈[喽啰])(呀|啊|大家|各位)?)[\s，,。！!~～]+)+(?=.{3})/i;

/** So somebody begins to tell: `我跟你讲`. */
const attention = /^[哎诶欸]?(我?(跟|和|给)你(讲|说)(个事|件事)?|告诉你(个事|件事)?|你(知道吗|敢信吗?))[\s，,：:！!]*(?=.{5})/;

/** `我养了只猫，你呢` asks `你养了只猫吗`. */
const toldAndAsked = /^我?([^，。！？]{2,12})[，,。\s]+你呢[？?]*$/;

/** Few words that say little belong to what was told before. */
const isAfterword = (text: string) => text.length < 8 && !/你|谢|哈/.test(text) && !isQuestion(text);

/** Whatever may answer a line, the best first. `asked` is what the other one wanted to know, `subject` what they are at. */
export function understand(line: string, subject: string, asked: string): Match[] {
  const text = line.replace(greeting, "").replace(laughter, "").replace(attention, "");
  const before = kinds.find(({ part, sort }) => part.name === subject && sort < tales.length);
  const isMourning = before && griefs.includes(before.part);
  const heard = answersTo(text.replace(toldAndAsked, "你$1吗"));
  // nobody jokes with whoever mourns
  const own = isMourning ? [...heard.filter((answer) => !isFunny(answer.part)), plainly(before.general)] : heard;
  const isOpen = own.every(isVague);
  const isReply = text.length < 12 && (asksBack(text) || !isQuestion(text));
  const toReply = isReply ? replies.filter(({ name }) => name === asked) : [];
  const partsNamed = (name: string) => kinds.filter(({ part }) => part.name === name);
  // who was told already says it only to be polite
  const back = asksBack(text) && asked !== subject ? partsNamed(`${asked || subject}？`) : [];
  const isAfter = before && isAfterword(text) && !(own[0] && joys.includes(own[0].part));
  // whoever mourns needs no other answer to a few more words
  const isInGrief = isAfter && text.length < 7 && isMourning;
  return [
    ...partsFor(manners, text),
    ...(isInGrief ? [before.part, stillAt(before.part, before.general)].map(plainly) : []),
    ...back.map(({ part }) => plainly(part)),
    ...partsFor(toReply, text).filter(({ found }) => isOpen || (text.length < 6 && !found.groups)),
    ...(isOpen ? toReply.filter(({ words }) => !words).map(plainly) : []),
    ...(isOpen && isAfter ? [plainly(before.general)] : []),
    ...own,
  ];
}
