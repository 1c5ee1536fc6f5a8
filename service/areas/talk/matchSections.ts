import type { BotTextSection } from "../../world/texts";

/** A section whose texts may reply to a message, and what its pattern matched in that message. */
export interface Match {
  part: BotTextSection;
  found: RegExpExecArray | undefined;
}

export type ScoredMatch = Match & { fit: number };

type Found = Match & { found: RegExpExecArray };

/** A match for a section that needs no pattern. */
export const toMatch = (part: BotTextSection): Match => ({ part, found: undefined });

export const matchSections = (parts: readonly BotTextSection[], text: string): Found[] =>
  parts.flatMap((part) => {
    const found = part.words?.exec(text);
    return found ? [{ part, found }] : [];
  });
