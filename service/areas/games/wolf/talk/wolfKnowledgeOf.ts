import type { WolfGameState } from "../state";
import type { Wolf } from "../Wolf";
import { claimantsIn, provenSeer, soleRoles, type WolfKnowledge } from "./suspicions";

const sideOf = ({ roles }: WolfGameState, seat: number) => (roles[seat] === "wolf" ? "wolf" : "good");

/** Players whose side a player knows for certain. Wolves know everybody's, as they know each other. */
function seenBy({ roles, seen }: WolfGameState, seat: number): number[] {
  if (roles[seat] === "wolf") return roles.map((_, position) => position);
  return roles[seat] === "seer" ? [seat, ...Object.values(seen)] : [seat];
}

/** All that a player may know: his role, the other wolves, whom he has seen, and who falsely claims his role. */
export function wolfKnowledgeOf({ state }: Wolf, seat: number): WolfKnowledge {
  const { said, ballots, innocent, saved } = state;
  const own = state.roles[seat];
  const known = new Map(seenBy(state, seat).map((position) => [position, sideOf(state, position)] as const));
  if (own === "witch" && saved >= 0) known.set(saved, "good");
  const soleRole = soleRoles.find((role) => role === own);
  const liars = soleRole ? claimantsIn(said, soleRole).filter((position) => position !== seat) : [];
  for (const liar of liars) known.set(liar, "wolf");
  for (const position of innocent) if (!known.has(position)) known.set(position, "good");
  return { said, ballots, known, seer: own === "seer" ? seat : provenSeer(said, innocent) };
}
