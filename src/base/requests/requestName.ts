declare const isNamed: unique symbol;
type Name = string & { [isNamed]: true };

/** The names of a request: one, or one for each person that it concerns. */
export type RequestNames = Name | readonly Name[];

/**
 * Names a request by what the user chose: requestName`gift ${uid} ${gift}`. Phones recognise a lost request by its name, also
 * after an update, so all of them are listed in `src/kept.txt`. Never include anything that other users or a lost request can
 * change.
 */
export const requestName = (words: TemplateStringsArray, ...chosen: (string | number)[]) => String.raw(words, ...chosen) as Name;

/** The name of a request in the last version. Pass it beside the new one, as a phone may be updated between two attempts. */
export const formerRequestName = (name: string) => name as Name;
