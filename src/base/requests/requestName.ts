declare const isNamed: unique symbol;
type Name = string & { [isNamed]: true };

/** What a wish is called: one name, or one for each person that it is for. */
export type RequestNames = Name | readonly Name[];

/**
 * Names a wish: named`gift ${uid} ${gift}`. A phone knows a lost try by its name, also once the app was updated, so all of them stand
 * in `src/kept.txt`. A name holds only what its user chose: nothing that other people change, or a lost try.
 */
export const requestName = (words: TemplateStringsArray, ...chosen: (string | number)[]) => String.raw(words, ...chosen) as Name;

/** What the version before this one called it. It stands beside the new name, as a phone may be updated between two taps. */
export const formerRequestName = (name: string) => name as Name;
