import { type OwnRoomCategory, ownRoomCategories, type UserRoomGame } from "../../../../wire/roomKinds";
import { deployment } from "../../../base/deployment";
import { R } from "../R";

const { withUnder: under, withGuess: guess, withWolf: wolf } = deployment;
const flags: { [Type in OwnRoomCategory]?: boolean } = { under, guess, wolf } satisfies Record<UserRoomGame, boolean>;

/** The categories that a user can choose for his own room. */
export const offeredCategories = ownRoomCategories
  .filter((type) => flags[type] ?? true)
  .map((type) => ({ type, label: R.string(`room_game_${type}`), picture: R.imagePath(`room_tag_${type}.png`) }));
export type OfferedCategory = (typeof offeredCategories)[number];
