import { registerTraining } from "../../world/lessons";
import { subjectSections } from "./subjectSections";
import { trainClassifier } from "./trainClassifier";

/** Example messages, in one file for each intent: what the sender expects from the listener, such as comfort or a laugh. */
const files = import.meta.glob<string>("./texts/heard/*.txt", { query: "?raw", import: "default", eager: true });
/** How many examples of each section in `subjectSections` are added to those of its intent. */
const some = 2;
const sorts = Object.entries(files).map(([path, text]) => {
  const name = path.replace(/^.*\/|\.txt$/g, "");
  const told = subjectSections.flatMap(({ sort, examples }) => (sort === name ? examples.slice(0, some) : []));
  return { name, lines: [...text.trim().split("\n"), ...told] };
});
const chancesOf = registerTraining(trainClassifier(sorts.map(({ lines }) => lines)));

/** The probability of each intent of a message. */
export type LineIntents = Map<string, number>;

export function classifyLine(line: string): LineIntents {
  const chances = chancesOf()(line);
  return new Map(sorts.map(({ name }, sort) => [name, chances[sort] ?? 0]));
}

const chanceOf = (heard: LineIntents, names: readonly string[]) => names.reduce((sum, name) => sum + (heard.get(name) ?? 0), 0);
export const likeliestIntent = (heard: LineIntents) => [...heard].reduce((best, next) => (next[1] > best[1] ? next : best))[0];

const griefs = ["grief", "low", "hurt"];
/** Intents of messages in which a user tells something. */
const tales = [...griefs, ..."fear tired bother anger oops funny joy kind proud daily self plan past view".split(" ")];
const questions = "can ever habit count which why opinion between now choice advice fact".split(" ");

export const isTale = (sort: string) => tales.includes(sort);
export const isJoy = (sort: string) => ["joy", "proud", "kind"].includes(sort);
export const isGrief = (sort: string) => griefs.includes(sort);
export const isQuestion = (heard: LineIntents) => chanceOf(heard, questions) > 0.5;
export const isChoice = (heard: LineIntents) => chanceOf(heard, ["choice", "which", "habit", "now"]) > 0.5;
