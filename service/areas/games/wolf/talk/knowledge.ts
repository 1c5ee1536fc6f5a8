/*
 * Collects the sides that a seat can be sure of, from its role, the night's results and the claims
 * of others, into the view by which suspicion is judged.
 */
import type { Wolf } from "../Wolf";
import { claimantsIn, seerAmong, soleRoles, type View } from "./suspicions";

/** What a player may know: his own role, the other wolves, and whom he has seen at night. */
export function viewOf({ state }: Wolf, seat: number): View {
  const { roles, seen, said, ballots, innocent, saved } = state;
  const sideOf = (position: number) => (roles[position] === "wolf" ? "wolf" : "good");
  const own = roles[seat];
  const all = roles.map((_, position) => position);
  const sure = own === "wolf" ? all : own === "seer" ? [seat, ...Object.values(seen)] : [seat];
  const known = new Map(sure.map((position) => [position, sideOf(position)] as const));
  if (own === "witch" && saved >= 0) known.set(saved, "good");
  for (const role of soleRoles)
    if (role === own) for (const liar of claimantsIn(said, role)) if (liar !== seat) known.set(liar, "wolf");
  // Fills gaps only, so a side that is already known, such as that of a rival claimant, is not
  // overwritten.
  for (const position of innocent) if (!known.has(position)) known.set(position, "good");
  return { said, ballots, known, seer: own === "seer" ? seat : seerAmong(said, innocent) };
}
