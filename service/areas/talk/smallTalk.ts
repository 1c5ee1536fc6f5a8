import { type Account, accounts } from "../../world/accounts";
import { characterOf } from "../../world/characterOf";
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
import openingsText from "./texts/openings.txt?raw";
import repliesText from "./texts/replies.txt?raw";

type SmallTalkLine = Pick<BotLine, "text" | "card">;
export type Opening = "朋友" | "陌生人" | "新来的" | "冷落" | "入群" | "欢迎" | "群聊";

const openings = new Map(parseBotTexts(openingsText).map(({ name, lines }) => [name, lines]));
const replies = parseBotTexts(repliesText);
const urgent = replies.filter(({ name }) => name.endsWith("！"));
/** The longest message to which all sections may reply, in characters. */
const maxLength = 12;
/** How many characters of a message are read, as a pattern takes long to search a very long text. */
const maxRead = 1000;

/** The message without punctuation around it, and without the name of the person who reads it. */
const plainText = (message: string, reader = "") =>
  message
    .slice(0, maxRead)
    .replaceAll(reader, "")
    .replace(/^[@\s,，]+|[\s,.!，。！~～…]+$/g, "");

/** How urgent a message is: 0 for ordinary ones, and more the earlier its section with ！ stands. */
export function urgencyOf(message: string): number {
  const text = plainText(message);
  const at = urgent.findIndex(({ words }) => words?.test(text));
  return at < 0 ? 0 : urgent.length - at;
}

/** The reply of `who` to a message from `to`. `isSecond`: somebody else replies, too, so that a neutral text would add nothing. */
export function answerSmallTalk(
  who: Account,
  to: number,
  message: string,
  { isPrivate = false, isSecond = false },
): SmallTalkLine | undefined {
  const text = plainText(message, who.name);
  const facts = { ...characterOf(who), 私: isPrivate ? "" : undefined };
  const mayReply = (name: string) => (name.endsWith("…") ? !isSecond : name.endsWith("！") || text.length <= maxLength);
  // The user's id is part of the note. Texts that are noted for a user himself would be stored.
  const noteOf = ({ text }: BotLine) => `${to} ${text}`;
  for (const section of replies) {
    if (!mayReply(section.name) || section.words?.test(text) === false) continue;
    const lines = section.lines.filter(({ text }) => canFillText(text, facts));
    const line = leastRecentlyHeard(lines, noteOf, []);
    if (!line) continue;
    noteHeard(noteOf(line), []);
    return { text: fillText(line.text, facts), card: line.card };
  }
  return undefined;
}

/** Begins a talk with a text that is true and new to the user. Undefined if there is none. */
export function startSmallTalk(who: Account, to: number, opening: Opening, more: SlotValues = {}): SmallTalkLine | undefined {
  const other = accounts.get(to);
  const facts = { ...characterOf(who), 你: other?.name, 你签: other?.sign || undefined, 私: "", ...more };
  const lines = openings.get(opening)?.filter(({ text }) => isUnheard(text, [to]) && canFillText(text, facts)) ?? [];
  const line = leastRecentlyHeard(lines, ({ text }) => text, [to]);
  if (!line) return undefined;
  noteHeard(line.text, [to]);
  return { text: fillText(line.text, facts), card: line.card };
}
