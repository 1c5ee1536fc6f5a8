import { learnt } from "../../world/lessons";
import type { Heard } from "./heard";
import { learnParts } from "./learnParts";
import { type Fitting, plainly } from "./partsFor";
import { type Part, partsOf } from "./texts";

/** What people say of certain things, and what one answers. */
const files = import.meta.glob<string>("./texts/said/*.txt", { query: "?raw", import: "default", eager: true });
export const parts = Object.values(files).flatMap(partsOf);
const likely = learnt(learnParts(parts.map(({ examples }) => examples)));

/** The parts whose examples are most like a line. They should say what it says, and ask the same of a listener. */
export const partsLike = (line: string, heard: Heard): Fitting[] =>
  likely()(line).map(({ part: index, cover, lead }) => {
    const part = parts[index] as Part;
    const sameSort = heard.get(part.sort ?? "") ?? 0;
    return { ...plainly(part), fit: 0.2 + 0.7 * cover + 1.2 * lead + 0.35 * Math.sqrt(sameSort) };
  });
