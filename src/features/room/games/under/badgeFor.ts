import type { UnderPlayer, UnderRecord } from "./records";

export interface UnderSeatBadge {
  text: "room_civilian" | "room_under" | "voting" | "vote" | number;
  /** "out": is out. "time": has seconds left. "choose": can be voted for. "plain": only a text. */
  look: "out" | "time" | "choose" | "plain";
}

interface Seat {
  player: UnderPlayer;
  position: number;
  /** The time that the player has left. */
  seconds: number;
}

/** The badge on a player's picture, as the user sees it from his own seat, if he has one. */
export function badgeFor(
  { phase, current }: UnderRecord,
  { player, position, seconds }: Seat,
  own?: Pick<Seat, "player" | "position">,
): UnderSeatBadge | undefined {
  const { uid, role, isOut, vote, mayBeVoted } = player;
  if (!uid) return undefined;
  if (isOut) return { text: role === "under_loser" ? "room_under" : "room_civilian", look: "out" };
  const isOwn = position === own?.position;
  const acts = phase === "desc" ? position === current : phase === "vote" && isOwn && vote < 0 && player.mayVote;
  if (acts && seconds > 0) return { text: seconds, look: "time" };
  if (phase !== "vote") return undefined;
  if (own?.player.mayVote && own.player.vote < 0 && mayBeVoted) return { text: "vote", look: "choose" };
  return vote < 0 ? { text: "voting", look: "plain" } : undefined;
}
