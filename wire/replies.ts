/** The `data` in the response of each path of the HTTP API. Each area adds its own: `"friend/data": Friend[]`. */
// biome-ignore lint/suspicious/noEmptyInterface: each area adds to it
export interface Replies {}

/** The response fields beside `data`, also of a refusal. */
// biome-ignore lint/suspicious/noEmptyInterface: each area adds to it
export interface ReplyExtras {}

export type ApiPath = keyof Replies & string;
export type ReplyExtrasOf<At extends ApiPath> = At extends keyof ReplyExtras ? ReplyExtras[At] : object;

/** The `data` of a response that only reports success. */
// biome-ignore lint/suspicious/noConfusingVoidType: a handler without a result needs no `return`
export type Nothing = void;

declare const promised: unique symbol;
/** A value that the other program should have sent. Only readers accept it, as received data is never trusted. */
export interface Untrusted<T> {
  readonly [promised]: T;
}
/** The fields of a received object: the names are certain, the values are not. */
export type UntrustedFields<T> = { readonly [Name in keyof T]-?: Untrusted<T[Name]> | undefined };
/** Like `UntrustedFields`, for readers that also accept objects from storage, or with missing fields. */
export type UnknownFields<T> = { readonly [Name in keyof T]?: unknown };
