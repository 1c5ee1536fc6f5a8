/** The `data` in the response of each path of the HTTP API. Each area adds its own: `"friend/data": Friend[]`. */
// biome-ignore lint/suspicious/noEmptyInterface: others add to it
export interface Replies {}

/** The response fields beside `data`, also of a refusal. */
// biome-ignore lint/suspicious/noEmptyInterface: others add to it
export interface Beside {}

export type Path = keyof Replies & string;
export type BesideOf<At extends Path> = At extends keyof Beside ? Beside[At] : object;

/** The `data` of a response that only reports success. */
// biome-ignore lint/suspicious/noConfusingVoidType: an answer that gives nothing needs no `return`
export type Nothing = void;

declare const promised: unique symbol;
/** A value that the other program should have sent. Only readers accept it, as received data is never trusted. */
export interface Sent<T> {
  readonly [promised]: T;
}
/** The fields of a received object: the names are certain, the values are not. */
export type Fields<T> = { readonly [Name in keyof T]-?: Sent<T[Name]> | undefined };
/** For readers that also accept such an object from storage, or with fields missing. */
export type Words<T> = { readonly [Name in keyof T]?: unknown };
