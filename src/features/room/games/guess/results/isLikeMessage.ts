import { guessLines } from "../../../../../../wire/guess";
import { oneOf } from "../../../../../base/read";
import type { RoomMessage } from "../../../session/RoomMessage";

/** Somebody likes the drawing of the turn that has ended. */
export const isLikeMessage = ({ type, extra }: RoomMessage) =>
  type === "guess" && oneOf(guessLines, extra.subType) === "thumbsUp";
