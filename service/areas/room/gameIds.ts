import type { GameAccount } from "../../../wire/ownRooms";
import { persistentMap } from "../../world/kept";

const ids = persistentMap<string, GameAccount>("gameIds");

/** The key of a user's game id. He has one for rooms of the type "chook", and one for all other types. */
const keyOf = (uid: number, type: string) => `${uid} ${type === "chook" ? "chook" : "king"}`;

export const gameIdOf = (uid: number, type: string): GameAccount => ids.get(keyOf(uid, type)) ?? { game_id: "", game_zone: "" };
export const setGameId = (uid: number, type: string, id: GameAccount) => void ids.set(keyOf(uid, type), id);
