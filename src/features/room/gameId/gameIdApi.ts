import type { GameZone } from "../../../../wire/ownRooms";
import { toObject, toText } from "../../../base/read";
import { ask } from "../../../base/requests/ask";
import { Session } from "../../../base/session/Session";

/** How others find the user in an outside game. */
export async function loadGameId(type: string, signal: AbortSignal) {
  const { game_id, game_zone } = toObject(await ask("account/getgameid", { form: { uid: Session.uid, type }, signal }));
  return { id: toText(game_id), zone: toText(game_zone) as GameZone }; // one that nobody here knows goes back as it came
}

export const saveGameId = (type: string, { id, zone }: { id: string; zone: GameZone }) =>
  ask("account/setgameid", { form: { uid: Session.uid, type, game_zone: zone, game_id: id } });
