import { createHash } from "node:crypto";
import type { HelpTopicCard } from "../../../wire/cards";
import { truncateText } from "../../../wire/truncateText";
import { parseBotTexts } from "../../world/texts";
import texts from "./texts/topics.txt?raw";

/** The id of a topic: a hash of its name, which stays the same when topics are added. Old chats still contain these ids. */
const idOf = (subject: string) => createHash("sha256").update(subject).digest().readUInt32BE();
const topics = parseBotTexts(texts).map(({ name, words, lines: [answer] }) => ({
  id: idOf(name),
  subject: name,
  words,
  /** The automatic answer. If there is none, an agent helps. */
  answer: answer?.text,
}));
const answered = topics.filter(({ answer }) => answer);

const shown = ({ id, subject }: HelpTopicCard): HelpTopicCard => ({ id, subject });

export const answerFor = (id: number) => topics.find((topic) => topic.id === id)?.answer;

/** The first topic whose pattern matches the text. If it has no answer, an agent must help. */
export function findTopic(text: string) {
  const question = truncateText(text, 200)
    .replace(/如何|怎样|咋/g, "怎么")
    .replace(/[\s吗呢啊？?！!]+$/, "");
  return topics.find(({ words }) => words?.test(question));
}

/** Suggestions while the user types. */
export function searchTopics(text: string): HelpTopicCard[] {
  const typed = text.trim();
  if (!typed) return [];
  const topic = findTopic(typed);
  return answered.filter((one) => one === topic || one.subject.includes(typed)).map(shown);
}

/** Three more topics that the user may be interested in. */
export function otherTopics(id = 0): HelpTopicCard[] {
  const at = answered.findIndex((topic) => topic.id === id);
  return [1, 2, 3].flatMap((next) => answered[(at + next) % answered.length] ?? []).map(shown);
}
