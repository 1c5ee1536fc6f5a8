import { createHash } from "node:crypto";
import type { HelpTopicCard } from "../../../wire/cards";
import { truncateText } from "../../../wire/truncateText";
import { parseBotTexts } from "../../world/texts";
import { type HelpKeyword, type HelpQuestion, isSame, readHelpQuestion } from "./readHelpQuestion";
import texts from "./texts/topics.txt?raw";

interface Known extends HelpTopicCard {
  /** As people put it, each by its words. */
  examples: HelpKeyword[][];
  /** Those of all examples. */
  words: HelpKeyword[];
  /** Without one a person helps. */
  answer?: string | undefined;
}

/** Made of its words: lists with a question lie in chats for years, while others come before it. */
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
  /** So many words of the question stand in one of its examples, which asks for nothing else. */
  said: number;
  /** So many words of the list are asked for that none of its examples has. */
  foreign: number;
}

/** What somebody may ask for, the likeliest first. */
function candidatesFor(asked: readonly HelpKeyword[]): Candidate[] {
  const isSaid = (word: HelpKeyword) => asked.some((one) => isSame(one, word));
  const found = knownHelpTopics.map((topic) => {
    const said = topic.examples.filter((example) => example.every(isSaid)).map(({ length }) => length);
    const foreign = asked.filter((one) => !topic.words.some((word) => isSame(one, word)));
    return { topic, said: Math.max(0, ...said), foreign: foreign.length };
  });
  const fit = ({ said, foreign }: Candidate) => said - foreign;
  return found
    .filter(({ foreign }) => foreign < asked.length)
    .sort((one, other) => fit(other) - fit(one) || one.foreign - other.foreign);
}

/**
 * Whoever also speaks of something else gets no neighbour's answer: a person understands him.
 * The more of a question is understood, the more of it may be strange.
 */
const isMeant = ({ said, foreign }: Candidate, { words, strange }: HelpQuestion) =>
  !foreign && said >= 0.6 * words.length && strange <= Math.max(0, 2 * said - 3);

/** The question that somebody means, and all that are near it, the likeliest first. */
function read(text: string) {
  const question = readHelpQuestion(truncateText(text, 200));
  const candidates = candidatesFor(question.words);
  const topic = candidates.slice(0, 1).find((first) => isMeant(first, question))?.topic;
  return { topic, candidates, isForPerson: !!topic && !topic.answer };
}

/**
 * The question that is asked, if it has an answer, and others that are near, or that somebody may ask next.
 * Where it is one for a person there are none.
 */
export function findTopic(text: string): { topic: Known | undefined; near: HelpTopicCard[] } {
  const { topic, candidates, isForPerson } = read(text);
  if (isForPerson) return { topic: undefined, near: [] };
  const near = candidates.flatMap(({ topic: one }) => (one.answer && one !== topic ? shown(one) : [])).slice(0, 2);
  return { topic, near: near.length ? near : otherTopics(topic?.id) };
}

/** What is offered while somebody types: first what has his words in it. */
export function searchTopics(text: string): HelpTopicCard[] {
  const { candidates, isForPerson } = read(text);
  if (!text.trim() || isForPerson) return [];
  const found = [
    ...answered.filter(({ subject }) => subject.includes(text.trim())),
    ...candidates.flatMap(({ topic, foreign }) => (topic.answer && !foreign ? topic : [])),
  ];
  return [...new Set(found)].slice(0, 8).map(shown);
}

/** Three that somebody may ask next. */
export function otherTopics(id = 0): HelpTopicCard[] {
  const at = answered.findIndex((topic) => topic.id === id);
  return [1, 2, 3].flatMap((next) => answered[(at + next) % answered.length] ?? []).map(shown);
}
