declare const isNamed: unique symbol;
type Name = string & { [isNamed]: true };

/** The names of a request: one, or one for each person that it concerns. */
export type RequestNames = Name | readonly Name[];

/**
 * Names a request by what the user chose: requestName`gift ${uid} ${gift}`. Phones find lost requests by these names after an
 * update, too (`src/kept.txt`), so include nothing that can change meanwhile.
 */
export const requestName = (words: TemplateStringsArray, ...chosen: (string | number)[]) => String.raw(words, ...chosen) as Name;

/** The request's name in the last version, to pass beside the new one. A phone may be updated between two attempts. */
export const formerRequestName = (name: string) => name as Name;
