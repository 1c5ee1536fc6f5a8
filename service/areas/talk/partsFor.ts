import type { Part } from "../../world/texts";

/** A part that may answer, and what its words found. */
export interface Match {
  part: Part;
  found: RegExpExecArray | undefined;
}

/** A match with how likely it fits. */
export type Fitting = Match & { fit: number };

type Found = Match & { found: RegExpExecArray };

/** For a part that answers whatever the words. */
export const asMatch = (part: Part): Match => ({ part, found: undefined });

export const partsFor = (parts: readonly Part[], text: string): Found[] =>
  parts.flatMap((part) => {
    const found = part.words?.exec(text);
    return found ? [{ part, found }] : [];
  });
