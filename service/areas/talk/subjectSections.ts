import { registerTraining } from "../../world/lessons";
import { trainSectionFinder } from "../../world/likeness/trainSectionFinder";
import { type BotTextSection, parseBotTexts } from "../../world/texts";
import type { LineIntents } from "./heard";
import { type ScoredMatch, toMatch } from "./matchSections";

/** Subjects that people write about, with examples and replies. */
const files = import.meta.glob<string>("./texts/said/*.txt", { query: "?raw", import: "default", eager: true });
export const subjectSections = Object.values(files).flatMap(parseBotTexts);
const likely = registerTraining(trainSectionFinder(subjectSections.map(({ examples }) => examples)));

/** The sections whose examples are most similar to a message, rated higher if they have the same intent. */
export const subjectsLike = (line: string, heard: LineIntents): ScoredMatch[] =>
  likely()(line).map(({ part: index, cover, behind }) => {
    const part = subjectSections[index] as BotTextSection;
    const sameSort = heard.get(part.sort ?? "") ?? 0;
    return { ...toMatch(part), fit: 0.2 + 0.7 * cover - 1.2 * behind + 0.35 * Math.sqrt(sameSort) };
  });
