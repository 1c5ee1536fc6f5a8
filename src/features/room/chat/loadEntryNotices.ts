import { outsideGames } from "../../../kit/people/outsideGames";
import { loadDescription } from "../roomApi";
import { seatNumberOf } from "../seats/seatCaption";
import type { ChatRoomData } from "../session/ChatRoomData";
import type { RoomMessage } from "../session/RoomMessage";
import { R } from "./R";

const notice = (message: string, extra: Record<string, unknown> = {}): RoomMessage => ({
  type: "local",
  message,
  extra: { type: "local", ...extra },
});

/** Notices for a new visitor: the room's description, who has given a game id, and a safety warning. */
export async function loadEntryNotices(room: ChatRoomData, life: AbortSignal): Promise<RoomMessage[]> {
  const description = await loadDescription(room.rid, life).catch(() => "");
  return [
    ...(description ? [notice(description)] : []),
    ...gameIds(room),
    notice(R.string("room_safety_warning"), { "nav-type": "security" }),
  ];
}

/** The notice for rooms that play games of other apps: which seats have a game id, and a link to edit the user's own. */
function gameIds(room: ChatRoomData): RoomMessage[] {
  const { config, positions } = room;
  if (!outsideGames.has(config?.type)) return [];
  const seats = positions
    .filter(({ uid, gameId }) => uid && gameId)
    .map(({ position }) => seatNumberOf(room, position))
    .map((number) => (number ? R.string("room_num_mic", number) : R.string("room_admin_chair")));
  const text = seats.length ? seats.join("、") + R.string("room_fill_gameid") : "";
  return [notice(text, { "nav-type": "inputGameId", "nav-text": R.string("room_modify_my_gameid") })];
}
