import { toEntries, toInt, toItems } from "../../../../base/read";
import { R } from "./R";

const numbersIn = (list: unknown) => toItems(list, ({ position }) => toInt(position) + 1).join(",");

/** Who is out by a vote, or why nobody is. */
export function voteOutcome({ voteResList, deadList, pkList }: Record<string, unknown>): string {
  const [out, equals] = [numbersIn(deadList), numbersIn(pkList)];
  if (out) return R.string("room_num_player_out", out);
  if (equals) return R.string("room_equals_speak_again", equals);
  const isTied = toEntries(voteResList).some(([uid]) => uid !== "-1");
  return R.string(isTied ? "room_equals_stay" : "room_nobody_voted");
}
