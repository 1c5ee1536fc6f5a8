import type { GuessAct } from "./guess";
import type { JubenAct } from "./juben";
import type { UnderAct } from "./under";
import type { WolfAct } from "./wolf";

/**
 * What would cost twice, or move a game on twice, if it was asked for again after its answer got lost. Clients ask for it with
 * `askOnce` or `askTwice` alone, and answers do it `once`: neither side compiles otherwise.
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
