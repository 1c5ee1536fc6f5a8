import type { GameId } from "../../../wire/ownRooms";
import { persistentMap } from "../../world/kept";

const ids = persistentMap<string, GameId>("gameIds");

/** Rooms for either game show it at their seats. Whatever is not the one is the other. */
const keyOf = (uid: number, type: string) => `${uid} ${type === "chook" ? "chook" : "king"}`;

export const gameIdOf = (uid: number, type: string): GameId => ids.get(keyOf(uid, type)) ?? { game_id: "", game_zone: "" };
export const setGameId = (uid: number, type: string, id: GameId) => void ids.set(keyOf(uid, type), id);
