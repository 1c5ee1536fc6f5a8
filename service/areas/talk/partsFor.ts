import type { BotTextSection } from "../../world/texts";

/** A part that may answer, and what its words found. */
export interface Match {
  part: BotTextSection;
  found: RegExpExecArray | undefined;
}

/** A match with how likely it fits. */
export type ScoredMatch = Match & { fit: number };

type Found = Match & { found: RegExpExecArray };

/** For a part that answers whatever the words. */
export const toMatch = (part: BotTextSection): Match => ({ part, found: undefined });

export const partsFor = (parts: readonly BotTextSection[], text: string): Found[] =>
  parts.flatMap((part) => {
    const found = part.words?.exec(text);
    return found ? [{ part, found }] : [];
  });
