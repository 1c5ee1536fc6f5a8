import type { Wolf } from "../Wolf";
import type { View } from "./suspicions";

/** What a player may know: his own role, the other wolves, and whom he has seen at night. */
export function viewOf({ game }: Wolf, seat: number): View {
  const { roles, seen, said, ballots } = game;
  const sideOf = (position: number) => (roles[position] === "wolf" ? "wolf" : "good");
  const own = roles[seat];
  const all = roles.map((_, position) => position);
  const sure = own === "wolf" ? all : own === "seer" ? [seat, ...Object.values(seen)] : [seat];
  return { said, ballots, known: new Map(sure.map((position) => [position, sideOf(position)])) };
}
