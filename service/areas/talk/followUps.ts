import { parseBotTexts } from "../../world/texts";
import { type Match, partsFor, toMatch } from "./partsFor";
import text from "./texts/followUps.txt?raw";

const parts = parseBotTexts(text);
const followUps = parts.filter(({ words }) => words);
const askingBack = parts.filter(({ words }) => !words).map(toMatch);
const longest = 10;

/** A few words that ask on: they are about what the other one spoke of last. */
export const followUpsTo = (spoken: string, question: string): Match[] =>
  spoken && question.length <= longest ? partsFor(followUps, `${spoken}｜${question}`) : [];

/** Whoever is not sure what so few words ask about would rather know. */
export const askBack = (spoken: string, question: string): Match[] =>
  spoken && question.length < 8 && !/[你我]/.test(question) ? askingBack : [];
