import type { WolfRole } from "../../../../wire/wolf";

/** The mode of the game. 0: not chosen yet, 1: with a guard, 2: with a hunter. */
export type WolfMode = 0 | 1 | 2;
export type Winner = "good" | "wolves" | "draw";

export interface PricedRole {
  role: WolfRole;
  num: number;
  /** What a player pays to get this role, in coins. */
  price: number;
}

/** The roles in a game, nine in each mode. */
export const roleOffers = (mode: WolfMode): PricedRole[] => [
  { role: "seer", num: 1, price: 6 },
  { role: "witch", num: 1, price: 6 },
  { role: "wolf", num: 3, price: 4 },
  { role: "popular", num: 3, price: 0 },
  { role: mode === 2 ? "hunter" : "guard", num: 1, price: 4 },
];

/**
 * The winner, if any. Wolves win once all villagers or all special roles are dead, the others once all wolves are. If both
 * happen, it is a draw.
 */
export function wolfWinner(living: readonly WolfRole[]): Winner | undefined {
  const count = (role: WolfRole) => living.filter((one) => one === role).length;
  const [wolves, villagers] = [count("wolf"), count("popular")];
  const haveWolvesWon = !villagers || living.length === wolves + villagers;
  if (!wolves) return haveWolvesWon ? "draw" : "good";
  return haveWolvesWon ? "wolves" : undefined;
}
