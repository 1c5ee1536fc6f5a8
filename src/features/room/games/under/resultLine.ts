import type { UnderOutcome } from "../../../../../wire/under";
import { toEntries, toInt, toList } from "../../../../base/read";
import type { RoomPosition } from "../../session/records";
import { R } from "./R";
import { readUnderPlayer } from "./records";

interface Result {
  type: UnderOutcome;
  votes: unknown;
  /** The seats that the outcome is about. */
  seats: number[];
  positions: readonly RoomPosition[];
  /** The user's seat, or -1. */
  own: number;
}

const numbers = (seats: number[]) => seats.map((seat) => seat + 1).join("、");

/** Tells in one chat message who voted for whom, in the order in which it was sent. */
export function resultLine({ type, votes, seats, positions, own }: Result): string {
  const rows = toEntries(votes).map(([target, by]) => [toInt(target, -1), toList(by).map((seat) => toInt(seat, -1))] as const);
  if (!rows.length) return R.string("room_all_abstain_restart_desc");
  const voted = new Set(rows.flatMap(([, voters]) => voters));
  const mine = rows.find(([, voters]) => own >= 0 && voters.includes(own));
  const others = rows.flatMap(([target, voters]) => {
    const rest = voters.filter((voter) => voter !== own || own < 0);
    return rest.length ? R.string("room_some_one_vote_some_one", numbers(rest), target + 1) : [];
  });
  const abstained = positions.flatMap((seat) => {
    const { uid, isOut } = readUnderPlayer(seat);
    const { position } = seat;
    return uid && !voted.has(position) && (!isOut || seats.includes(position)) ? position : [];
  });
  return [
    mine && R.string("room_u_vote_which_num", mine[0] + 1),
    `${R.string("room_vote_result_as")}：`,
    ...others,
    abstained.length > 0 && R.string("room_some_one_abstain", numbers(abstained)),
    whyNobodyIsOut(type, seats),
  ]
    .filter(Boolean)
    .join("\n");
}

/** Why nobody is out: players with equal votes speak again, and stay if they are equal once more. */
export function whyNobodyIsOut(type: UnderOutcome, seats: number[]) {
  if (type === "drop") return R.string("room_equals_stay");
  return type === "pk" && seats.length > 1 ? R.string("room_some_one_start_pk", numbers(seats)) : "";
}
