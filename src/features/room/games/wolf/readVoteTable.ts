/*
 * Turns the raw vote into rows of seat numbers for the chat.
 */
import { toEntries, toInt, toItems, toList, toText } from "../../../../base/read";

/** Reads who voted for whom, by seat numbers. -1: nobody. */
export function readVoteTable({ liveList, voteResList, deadList }: Record<string, unknown>) {
  // A player without a position gets -2 + 1 = -1, the same number as nobody, instead of passing
  // for seat 1.
  const players = toItems(liveList, ({ origin, position }) => ({ uid: toText(origin), number: toInt(position, -2) + 1 }));
  const numberOf = (uid: unknown) => players.find((player) => player.uid === toText(uid))?.number ?? -1;
  const rows = new Map<number, number[]>();
  for (const [uid, voters] of toEntries(voteResList)) {
    const target = numberOf(uid);
    // Unknown targets all become -1, so their voters are added to one row instead of replacing
    // each other.
    const row = [...(rows.get(target) ?? []), ...toList(voters).map(numberOf)];
    // Targets without voters get no row.
    if (row.length) rows.set(target, row);
  }
  return {
    rows: [...rows].map(([target, voters]) => ({ target, voters })),
    out: toItems(deadList, ({ position }) => toInt(position) + 1),
  };
}
