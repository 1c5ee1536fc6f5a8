import { type Match, partsFor } from "./partsFor";
import { type Part, partsOf } from "./texts";
import text from "./texts/followUps.txt?raw";

const followUps = partsOf(text);
const longest = 10;

export const isFollowUp = (part: Part) => followUps.includes(part);

/** A few words that ask on: they are about what the other one spoke of last. */
export const followUpsTo = (spoken: string, question: string): Match[] =>
  spoken && question.length <= longest ? partsFor(followUps, `${spoken}｜${question}`) : [];

const askingBack = partsOf("# 问回去\n你是问刚才说的那个，还是问我呀");

/** Whoever is not sure what so few words ask about would rather know. */
export const askBack = (spoken: string, question: string): Match[] =>
  spoken && question.length < 8 && !/[你我]/.test(question) ? askingBack.map((part) => ({ part, found: undefined })) : [];
