import { learnt } from "../../world/lessons";
import { learnParts } from "../../world/likeness/learnParts";
import { type Part, partsOf } from "../../world/texts";
import type { Heard } from "./heard";
import { asMatch, type Fitting } from "./partsFor";

/** What people say of certain things, and what one answers. */
const files = import.meta.glob<string>("./texts/said/*.txt", { query: "?raw", import: "default", eager: true });
export const matters = Object.values(files).flatMap(partsOf);
const likely = learnt(learnParts(matters.map(({ examples }) => examples)));

/** The matters whose examples are most like a line. They should say what it says, and ask the same of a listener. */
export const mattersLike = (line: string, heard: Heard): Fitting[] =>
  likely()(line).map(({ part: index, cover, behind }) => {
    const part = matters[index] as Part;
    const sameSort = heard.get(part.sort ?? "") ?? 0;
    return { ...asMatch(part), fit: 0.2 + 0.7 * cover - 1.2 * behind + 0.35 * Math.sqrt(sameSort) };
  });
