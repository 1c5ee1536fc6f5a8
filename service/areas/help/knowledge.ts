import { createHash } from "node:crypto";
import type { HelpTopicCard } from "../../../wire/cards";
import { truncateText } from "../../../wire/truncateText";
import { parseBotTexts } from "../../world/texts";
import { type HelpKeyword, type HelpQuestion, isKeywordMatch, readHelpQuestion } from "./readHelpQuestion";
import texts from "./texts/topics.txt?raw";

interface Known extends HelpTopicCard {
  /** Typical questions about the topic, each as a list of keywords. */
  examples: HelpKeyword[][];
  /** The keywords of all examples. */
  words: HelpKeyword[];
  /** The automatic answer. If there is none, an agent helps. */
  answer?: string | undefined;
}

/** The id of a topic: a hash of its name, which stays the same when topics are added. Old chats still contain these ids. */
const idOf = (subject: string) => createHash("sha256").update(subject).digest().readUInt32BE();
export const knownHelpTopics: Known[] = parseBotTexts(texts).map(({ name, examples: lines, lines: [answer] }) => {
  const examples = [name, ...lines].map((line) => readHelpQuestion(line).words);
  const words = new Map(examples.flat().map((word) => [word.text, word]));
  return { id: idOf(name), subject: name, examples, words: [...words.values()], answer: answer?.text };
});
const answered = knownHelpTopics.filter(({ answer }) => answer);

const shown = ({ id, subject }: HelpTopicCard): HelpTopicCard => ({ id, subject });

export const answerFor = (id: number) => knownHelpTopics.find((topic) => topic.id === id)?.answer;

interface Candidate {
  topic: Known;
  /** The number of keywords in the longest example that the question contains completely. */
  said: number;
  /** The number of keywords in the question that no example of the topic has. */
  foreign: number;
}

/** The topics that a question may be about, the likeliest first. */
function candidatesFor(asked: readonly HelpKeyword[]): Candidate[] {
  const isSaid = (word: HelpKeyword) => asked.some((one) => isKeywordMatch(one, word));
  const found = knownHelpTopics.map((topic) => {
    const said = topic.examples.filter((example) => example.every(isSaid)).map(({ length }) => length);
    const foreign = asked.filter((one) => !topic.words.some((word) => isKeywordMatch(one, word)));
    return { topic, said: Math.max(0, ...said), foreign: foreign.length };
  });
  const fit = ({ said, foreign }: Candidate) => said - foreign;
  return found
    .filter(({ foreign }) => foreign < asked.length)
    .sort((one, other) => fit(other) - fit(one) || one.foreign - other.foreign);
}

/** Whether a question is clearly about this topic. The more keywords match, the more unknown characters it may have. */
const isMeant = ({ said, foreign }: Candidate, { words, strange }: HelpQuestion) =>
  !foreign && said >= 0.6 * words.length && strange <= Math.max(0, 2 * said - 3);

/** The topic of a question, and all that are similar, the likeliest first. */
function read(text: string) {
  const question = readHelpQuestion(truncateText(text, 200));
  const candidates = candidatesFor(question.words);
  const topic = candidates.slice(0, 1).find((first) => isMeant(first, question))?.topic;
  return { topic, candidates, isForPerson: !!topic && !topic.answer };
}

/** Finds the topic of a question, if it has an answer, and similar or further ones. Finds none if an agent must help. */
export function findTopic(text: string): { topic: Known | undefined; near: HelpTopicCard[] } {
  const { topic, candidates, isForPerson } = read(text);
  if (isForPerson) return { topic: undefined, near: [] };
  const near = candidates.flatMap(({ topic: one }) => (one.answer && one !== topic ? shown(one) : [])).slice(0, 2);
  return { topic, near: near.length ? near : otherTopics(topic?.id) };
}

/** Suggestions while the user types. Topics with his text in their title come first. */
export function searchTopics(text: string): HelpTopicCard[] {
  const { candidates, isForPerson } = read(text);
  if (!text.trim() || isForPerson) return [];
  const found = [
    ...answered.filter(({ subject }) => subject.includes(text.trim())),
    ...candidates.flatMap(({ topic, foreign }) => (topic.answer && !foreign ? topic : [])),
  ];
  return [...new Set(found)].slice(0, 8).map(shown);
}

/** Three more topics that the user may be interested in. */
export function otherTopics(id = 0): HelpTopicCard[] {
  const at = answered.findIndex((topic) => topic.id === id);
  return [1, 2, 3].flatMap((next) => answered[(at + next) % answered.length] ?? []).map(shown);
}
