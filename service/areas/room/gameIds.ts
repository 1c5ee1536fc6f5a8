import type { GameId } from "../../../wire/ownRooms";
import { persistentMap } from "../../world/kept";

const ids = persistentMap<string, GameId>("gameIds");

/** The key of a user's game id. He has one for rooms of the type "chook", and one for all other types. */
const keyOf = (uid: number, type: string) => `${uid} ${type === "chook" ? "chook" : "king"}`;

export const gameIdOf = (uid: number, type: string): GameId => ids.get(keyOf(uid, type)) ?? { game_id: "", game_zone: "" };
export const setGameId = (uid: number, type: string, id: GameId) => void ids.set(keyOf(uid, type), id);
