import { toBool, toList, toObject } from "../../../base/read";
import type { ChatRoomData } from "../session/ChatRoomData";

/** Whether the user may call players in: he has a seat, others are free, and his role allows it. */
export function mayRecruit({ position, positions, purview, game, data }: ChatRoomData): boolean {
  const { match, roles } = toObject(data.get("match_config"));
  const takesPlayers = game?.takesPlayers ?? !game?.isRunning;
  if (!position || !toBool(match) || !takesPlayers || positions.every(({ uid }) => uid)) return false;
  const leadsGame = game !== undefined && (position.position === 0 || game.isAdmin === true);
  return toList(roles).includes(purview) || (leadsGame && toList(roles).includes("gameadmin"));
}
