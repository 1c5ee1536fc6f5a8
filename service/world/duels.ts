import type { Duel } from "../../wire/profile";
import type { Account } from "./accounts";
import { chance } from "./chance";

/** Small games for two who talk, with the thing that each picture shows. */
export const duels = "1 🎲 飞行棋|2 🎯 飞镖|3 🎱 台球|4 ♟️ 五子棋|5 🎳 保龄球|6 🃏 斗地主".split("|").map((line) => {
  const [id = "", thing = "", name = ""] = line.split(" ");
  return { id, thing, name };
});

/** Those that somebody likes to be challenged to, and how he has fared. */
export function duelsOf({ uid, simulated }: Account): { games: Duel[]; game_complete: number; game_success: number } {
  const { next, int } = chance(`duels ${uid}`);
  const games = duels.filter(() => simulated && next() < 0.5).map(({ id, name }) => ({ id, name, icon: `duel/${id}.webp` }));
  const complete = games.length ? int(5, 120) : 0;
  return { games, game_complete: complete, game_success: int(0, complete + 1) };
}
