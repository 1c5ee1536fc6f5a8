import { parseBotTexts } from "../../world/texts";
import { type Match, matchSections, toMatch } from "./matchSections";
import text from "./texts/followUps.txt?raw";

const parts = parseBotTexts(text);
const followUps = parts.filter(({ words }) => words);
const askingBack = parts.filter(({ words }) => !words).map(toMatch);
const maxLength = 10;

/** Replies to a short question about what the speaker said last. */
export const followUpsTo = (spoken: string, question: string): Match[] =>
  spoken && question.length <= maxLength ? matchSections(followUps, `${spoken}｜${question}`) : [];

/** Replies that ask back, for when it is unclear what a short question is about. */
export const clarifyingQuestions = (spoken: string, question: string): Match[] =>
  spoken && question.length < 8 && !/[你我]/.test(question) ? askingBack : [];
