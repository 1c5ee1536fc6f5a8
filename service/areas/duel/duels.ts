import { createHash, randomBytes } from "node:crypto";
import type { Pushes, PushName } from "../../../wire/pushes";
import { appSockets } from "../../server/clientSockets";
import { accounts } from "../../world/accounts";
import { now } from "../../world/clock";
import { nextId, persistentMap } from "../../world/kept";
import { Refusal } from "../../world/Refusal";
import { chatGames } from "../chat/chatGames";
import { darts } from "./darts";
import { fiveInARow } from "./fiveInARow";
import type { BoardState, DuelOutcome, PlayerIndex, Rules } from "./Rules";

/** The rules of each game, by its id. */
const rules: Record<string, Rules<unknown>> = { 2: darts, 4: fiveInARow };

/** A game of two players: first its lobby, then the board. */
export interface Duel {
  rid: string;
  gid: string;
  /** The player who pays is first, and moves first. 0 while a partner is sought. */
  players: [number, number];
  isInvite: boolean;
  /** Seconds that each player has to begin. */
  timeout: number;
  secret: string;
  /** Contains a player once for each of his ended logins, which makes his older tokens invalid. */
  ended?: number[];
  time: number;
  /** Players whose lobby is open, and those who are ready to begin. */
  here: number[];
  started: number[];
  phase: "lobby" | "board" | "over";
  /** Players who have opened the board. */
  seen?: number[];
  moves: unknown[];
  /** When the time for the next move is over. */
  until: number;
  outcome?: DuelOutcome;
  why?: NonNullable<BoardState["why"]>;
  /** Players who were not connected when the game ended. */
  unread?: number[];
  /** The id of the next game, if the two play again. */
  next?: string;
}

export const duels = persistentMap<string, Duel>("duels");

/** How long a game is stored: longer than any lasts. */
const memory = 2 * 3600_000;

export const newDuelId = () => `duel${nextId("duel")}`;

export function addDuel(given: Pick<Duel, "gid" | "players" | "isInvite"> & Partial<Pick<Duel, "rid" | "timeout">>): Duel {
  for (const [rid, { time }] of duels) if (now() - time > memory) duels.delete(rid);
  const rid = given.rid ?? newDuelId();
  return duels.add(rid, {
    timeout: 5,
    ...given,
    rid,
    secret: randomBytes(18).toString("base64url"),
    time: now(),
    here: [],
    started: [],
    phase: "lobby",
    moves: [],
    until: 0,
  });
}

/** A player's token for one part of a game, until his login ends. The game's page gets only its own. */
export function duelKey({ secret, ended = [] }: Duel, door: "lobby" | "voice" | "board", uid: number) {
  const login = ended.filter((other) => other === uid).length;
  return createHash("sha256").update(`${secret} ${door} ${uid} ${login}`).digest("base64url");
}

export const isDuelPlayer = ({ players }: Duel, uid: number) => uid > 0 && players.includes(uid);

export const findDuelByKey = (door: Parameters<typeof duelKey>[1], uid: number, key: unknown) =>
  [...duels.values()].find((duel) => isDuelPlayer(duel, uid) && duelKey(duel, door, uid) === key);

/** The game with this id. Refuses users who do not play in it. */
export function requireDuel(rid: string, uid: number): Duel {
  const duel = duels.get(rid);
  if (!duel || !isDuelPlayer(duel, uid)) throw new Refusal("游戏已结束");
  return duel;
}

export const duelSide = ({ players }: Duel, uid: number): PlayerIndex => (players[0] === uid ? 0 : 1);
export const opponentOf = ({ players }: Duel, uid: number) => (players[0] === uid ? players[1] : players[0]);
export const duelName = ({ gid }: Duel) => chatGames.get(gid)?.name ?? "";

export function requireDuelRules({ gid }: Duel): Rules<unknown> {
  const found = rules[gid];
  if (!found) throw new Refusal("游戏已下架");
  return found;
}

accounts.onLoginEnded(({ uid }) => {
  for (const duel of duels.values()) if (isDuelPlayer(duel, uid)) duel.ended = [...(duel.ended ?? []), uid];
});

export function tellPlayers<Name extends PushName>({ players }: Duel, name: Name, data: Pushes[Name]) {
  for (const uid of players) if (uid) appSockets.push(uid, name, data);
}
