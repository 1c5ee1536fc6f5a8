import type { GuessAct } from "./guess";
import type { JubenAct } from "./juben";
import type { UnderAct } from "./under";
import type { WolfAct } from "./wolf";

/**
 * Requests that must not be done twice if the client repeats them after a lost response, as they cost money or move a game on.
 * Clients may send them only with `askIdempotent` or `askWithRetry`, and the service handles them with `once`: nothing else compiles.
 */
export type OncePath =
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
  | "juben/clue"
  | GuessAct
  | JubenAct
  | UnderAct
  | WolfAct;
