import { type UnderSide, underOutcomes, underSides } from "../../../../../../wire/under";
import { oneOf, toEntries, toInt, toList, toText } from "../../../../../base/read";
import type { RoomPosition } from "../../../session/records";
import { readUnderPlayer as readSeat } from "../records";

/** Copies a player as he is when the result arrives, because his seat goes on changing. */
function readPlayer(seat: RoomPosition) {
  const { position, icon } = seat;
  const { uid, role } = readSeat(seat);
  return { position, icon, takesPart: uid > 0, role };
}
export type ResultPlayer = ReturnType<typeof readPlayer>;

type Told = Record<string, unknown>;

/** Reads what the players voted, and who is out. Undefined for a round in which nobody voted. */
export function readVote({ type, votes, data }: Told, seats: readonly RoomPosition[]) {
  const players = new Map(seats.map((seat) => [seat.position, readPlayer(seat)]));
  const find = (position: unknown) => players.get(toInt(position, -1)) ?? [];
  const rows = toEntries(votes).flatMap(([position, by]) => {
    const player = players.get(toInt(position, -1));
    return player ? { player, voters: toList(by).flatMap(find) } : [];
  });
  const outcome = oneOf(underOutcomes, type, "none");
  if (!rows.length || outcome === "none") return undefined;
  return { rows, out: outcome === "loser" ? players.get(toInt(toList(data)[0], -1)) : undefined };
}
export type VoteResult = NonNullable<ReturnType<typeof readVote>>;

/** Reads the result of a game, with the winning side first. */
export function readGameResult({ success, populace, under }: Told, seats: readonly RoomPosition[]) {
  const players = seats.map(readPlayer).filter(({ takesPart }) => takesPart);
  const side = (name: UnderSide, word: unknown) => ({ name, word: toText(word) });
  const sides = [side("populace", populace), side("under", under)] as const;
  const [winner, loser] = oneOf(underSides, success) === "populace" ? sides : ([sides[1], sides[0]] as const);
  const hasWon = ({ role }: ResultPlayer) => role.startsWith(winner.name);
  return {
    winner: { ...winner, players: players.filter(hasWon) },
    loser: { ...loser, players: players.filter((player) => !hasWon(player)) },
  };
}
export type GameResult = ReturnType<typeof readGameResult>;
export type Side = GameResult["winner"];
