import { learnt } from "../../world/lessons";
import { learnParts } from "./learnParts";
import { type Part, partsOf } from "./texts";

/** What people say of certain things, and what one answers. */
const files = import.meta.glob<string>("./texts/said/*.txt", { query: "?raw", import: "default", eager: true });
export const parts = Object.values(files).flatMap(partsOf);
const nearest = learnt(learnParts(parts.map(({ examples }) => examples)));

/** The part whose examples are most like a line, and how much. */
export function partLike(line: string): { part: Part; likeness: number } {
  const { part, likeness } = nearest()(line);
  return { part: parts[part] as Part, likeness };
}
