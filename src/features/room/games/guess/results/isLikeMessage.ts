import { guessMessageTypes } from "../../../../../../wire/guess";
import { oneOf } from "../../../../../base/read";
import type { RoomMessage } from "../../../session/RoomMessage";

/** Whether a message is a like for the drawing of the last turn. */
export const isLikeMessage = ({ type, extra }: RoomMessage) =>
  type === "guess" && oneOf(guessMessageTypes, extra.subType) === "thumbsUp";
