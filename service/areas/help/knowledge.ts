import { createHash } from "node:crypto";
import type { Topic } from "../../../wire/cards";
import { cut } from "../../../wire/cut";
import { learnt } from "../../world/lessons";
import { learnParts } from "../../world/likeness/learnParts";
import { partsOf } from "../../world/texts";
import texts from "./texts/topics.txt?raw";

interface Known extends Topic {
  /** As people put it. */
  examples: string[];
  /** Without one a person helps. */
  answer?: string | undefined;
}

/** Made of its words: lists with a question lie in chats for years, while others come before it. */
const idOf = (subject: string) => createHash("sha256").update(subject).digest().readUInt32BE();
const topics: Known[] = partsOf(texts).map(({ name, examples, lines }) => ({
  id: idOf(name),
  subject: name,
  examples: [name, ...examples],
  answer: lines[0]?.text,
}));
const answered = topics.filter(({ answer }) => answer);
const likely = learnt(learnParts(topics.map(({ examples }) => examples)));

const shown = ({ id, subject }: Topic): Topic => ({ id, subject });

export const answerFor = (id: number) => topics.find((topic) => topic.id === id)?.answer;

/** What has less in common with a question is offered to nobody. */
const least = 0.15;

/** What somebody may ask with these words, the likeliest first. */
function understand(text: string): Known[] {
  const found = likely()(cut(text, 200)).map(({ part, cover, behind }) => ({ part, fit: 0.7 * cover - 1.2 * behind }));
  const near = found.filter(({ fit }) => fit > least).sort((one, other) => other.fit - one.fit);
  return near.flatMap(({ part }) => topics[part] ?? []);
}

/** The question that is asked, if it has an answer, and others that are near, or that somebody may ask next. */
export function find(text: string): { topic: Known | undefined; near: Topic[] } {
  const [topic, ...rest] = understand(text);
  const near = rest.filter(({ answer }) => answer).slice(0, 2);
  return { topic: topic?.answer ? topic : undefined, near: near.length ? near.map(shown) : others(topic?.id) };
}

/** What is offered while somebody types: first what has his words in it. */
export function search(text: string): Topic[] {
  if (!text.trim()) return [];
  const says = (line: string) => line.includes(text.trim());
  const near = understand(text);
  const found = [
    ...answered.filter(({ subject }) => says(subject)),
    ...answered.filter(({ examples }) => examples.some(says)),
    ...(near[0]?.answer ? near.slice(0, 3) : []),
  ];
  return [...new Set(found)]
    .filter(({ answer }) => answer)
    .slice(0, 8)
    .map(shown);
}

/** Three that somebody may ask next. */
export function others(id = 0): Topic[] {
  const at = answered.findIndex((topic) => topic.id === id);
  return [1, 2, 3].flatMap((next) => answered[(at + next) % answered.length] ?? []).map(shown);
}
