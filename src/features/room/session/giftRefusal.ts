import { R } from "../R";
import type { ChatRoomData } from "./ChatRoomData";

/** Why the user cannot give gifts now, if a game silences him: a gift could point at a player. */
export const giftRefusal = ({ game }: Pick<ChatRoomData, "game">) =>
  game?.silence === undefined ? undefined : R.string("room_silent_give_nothing");
