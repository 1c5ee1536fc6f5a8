import type { Topic } from "../../../wire/cards";
import { cut } from "../../../wire/cut";
import texts from "./texts/topics.txt?raw";

/** What people ask the help desk, with its answers. */
const topics = texts
  .trim()
  .split("\n")
  .map((line, index) => {
    const [subject = "", answer = ""] = line.split("|");
    return { id: index + 1, subject, answer };
  });

const shown = ({ id, subject }: Topic): Topic => ({ id, subject });

export const answerFor = (id: number) => topics.find((topic) => topic.id === id)?.answer;

/** Questions with one of the words, the nearest first. */
export function search(text: string, most = 8): Topic[] {
  const signs = [...cut(text, 200)];
  const pairs = signs.slice(1).map((sign, at) => signs[at] + sign);
  const fit = ({ subject }: Topic) => (subject.includes(text) ? 100 : pairs.filter((pair) => subject.includes(pair)).length);
  const found = topics.filter((topic) => text && fit(topic) > 0).sort((a, b) => fit(b) - fit(a));
  return found.slice(0, most).map(shown);
}

/** Three that somebody may ask next. */
export function others(id = 0): Topic[] {
  const rest = topics.filter((topic) => topic.id !== id);
  return [0, 1, 2].flatMap((at) => rest[(id + at) % rest.length] ?? []).map(shown);
}
