import type { ChatRoomData } from "../session/ChatRoomData";

/** Somebody on a seat calls players in while seats are free, if his rank may. */
export function mayRecruit({ position, isMatch, positions, matchRoles, purview, game, isGameStarted }: ChatRoomData): boolean {
  if (!position || !isMatch || isGameStarted || positions.every(({ uid }) => uid)) return false;
  const leadsGame = game !== undefined && position.position === 0;
  return matchRoles.includes(purview.toLowerCase()) || (leadsGame && matchRoles.includes("gameadmin"));
}
