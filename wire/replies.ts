/** What each path of the HTTP API answers with, in `data`. Each area adds its lines: `"friend/data": Friend[]`. */
// biome-ignore lint/suspicious/noEmptyInterface: others add to it
export interface Replies {}

/** What stands beside `data`, also in a refusal. */
// biome-ignore lint/suspicious/noEmptyInterface: others add to it
export interface Beside {}

export type Path = keyof Replies & string;
export type BesideOf<At extends Path> = At extends keyof Beside ? Beside[At] : object;

/** The `data` of an answer that only says that it worked. */
// biome-ignore lint/suspicious/noConfusingVoidType: an answer that gives nothing needs no `return`
export type Nothing = void;

declare const promised: unique symbol;
/** What the other side means to send. Only readers take it: nothing that came over a wire is believed. */
export interface Sent<T> {
  readonly [promised]: T;
}
/** The fields of an object from the wire: their names are sure, their values are not. */
export type Fields<T> = { readonly [Name in keyof T]-?: Sent<T[Name]> | undefined };
/** For readers that also get such an object from elsewhere: out of the store, or with fields missing. */
export type Words<T> = { readonly [Name in keyof T]?: unknown };
