import type { GameId } from "../../../wire/ownRooms";
import { persistentMap } from "../../world/kept";

const ids = persistentMap<string, GameId>("gameIds");

/** Each user has one id for "chook" and one for "king". All other types of rooms use the latter. */
const keyOf = (uid: number, type: string) => `${uid} ${type === "chook" ? "chook" : "king"}`;

export const gameIdOf = (uid: number, type: string): GameId => ids.get(keyOf(uid, type)) ?? { game_id: "", game_zone: "" };
export const setGameId = (uid: number, type: string, id: GameId) => void ids.set(keyOf(uid, type), id);
