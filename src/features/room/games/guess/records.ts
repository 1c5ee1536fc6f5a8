import { type GuessConfig, type GuessSeat, guessPhases, guessRoles } from "../../../../../wire/guess";
import { oneOf, toInt, toSerial, toText } from "../../../../base/read";
import { gameFieldsOf, type RoomConfig, type RoomPosition } from "../../session/records";

export function readGuessRecord(config: RoomConfig | undefined) {
  const { gu_version, gu_state, gu_count, gu_current, gu_image, gu_prompt } = gameFieldsOf<GuessConfig>(config);
  const phase = oneOf(guessPhases, gu_state, "wait");
  return {
    version: toInt(gu_version, 1),
    phase,
    isRunning: phase !== "wait" && phase !== "end",
    count: toInt(gu_count, 1),
    /** The drawer's seat. */
    current: toInt(gu_current),
    /** The drawing. It may be missing for visitors who have already received it as messages. */
    image: toText(gu_image),
    prompt: toText(gu_prompt),
  };
}
export type GuessRecord = ReturnType<typeof readGuessRecord>;

export function readGuessPlayer(seat: RoomPosition) {
  const { gu_aid, gu_origin, gu_role, gu_score, gu_guess_right, gu_guess_text } = gameFieldsOf<GuessSeat>(seat);
  const origin = toInt(gu_origin);
  return {
    aid: toSerial(gu_aid),
    /** The user on this seat, or the player who has left it during the game. */
    uid: seat.uid || origin,
    plays: origin > 0,
    role: oneOf(guessRoles, gu_role, "audience"),
    score: toInt(gu_score),
    isRight: toInt(gu_guess_right) > 0,
    guess: toText(gu_guess_text),
  };
}
export type GuessPlayer = ReturnType<typeof readGuessPlayer>;
