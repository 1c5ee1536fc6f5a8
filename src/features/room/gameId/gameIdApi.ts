import type { GameZone } from "../../../../wire/ownRooms";
import { toObject, toText } from "../../../base/read";
import { ask } from "../../../base/requests/ask";
import { Session } from "../../../base/session/Session";

/** The user's id in an outside game, by which other players find him in that game. */
export async function loadGameId(type: string, signal: AbortSignal) {
  const { game_id, game_zone } = toObject(await ask("account/getgameid", { form: { uid: Session.uid, type }, signal }));
  return { id: toText(game_id), zone: toText(game_zone) as GameZone }; // an unknown zone is sent back unchanged
}

export const saveGameId = (type: string, { id, zone }: { id: string; zone: GameZone }) =>
  ask("account/setgameid", { form: { uid: Session.uid, type, game_zone: zone, game_id: id } });
