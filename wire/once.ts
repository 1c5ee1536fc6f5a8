/** What players do in the games of rooms. Each game adds its own requests. */
// biome-ignore lint/suspicious/noEmptyInterface: each game adds to it
export interface GameActionPaths {}

/**
 * Requests that must not be done twice if the client repeats them after a lost response, as they cost money or move a game on.
 * Clients may send them only with `askIdempotent` or `askWithRetry`, and the service handles them with `once`: nothing else compiles.
 */
export type IdempotentPath =
  | "pay/create"
  | "pay/bankcash"
  | "pay/pooling"
  | "account/use"
  | "account/openbox"
  | "account/present"
  | "match/exchange"
  | "order/create"
  | "order/send"
  | "order/vote2"
  | "group/create"
  | keyof GameActionPaths;
