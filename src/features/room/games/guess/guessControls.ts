/*
 * Builds the room bar's buttons for a guess game. The user on the first seat gets a button that
 * starts or ends the game, placed before the usual ones; for other users the usual ones are all
 * there is. On top of that, the first usual button carries a refusal while the game keeps the user
 * silent.
 */
import { Session } from "../../../../base/session/Session";
import { confirmWhile } from "../../page/confirmWhile";
import type { RoomBarButton } from "../../session/games";
import type { GuessGame } from "./GuessGame";
import { guessApi } from "./guessApi";
import { R } from "./R";
import { readGuessPlayer } from "./records";

/** Adds the buttons that start and end games, for the user on the first seat. */
export function guessControls(model: GuessGame, usual: RoomBarButton[]): RoomBarButton[] {
  const { room, isRunning } = model;
  const [first] = room.positions;
  const own = hush(model, usual);
  if (!Session.uid || first?.uid !== Session.uid) return own;
  // A seat whose player has left still counts through its `gu_origin`. With 3 such seats the start
  // button carries a refusal, with 4 it has none.
  const players = room.positions.filter((seat) => readGuessPlayer(seat).uid > 0);
  const start = {
    label: R.string("start"),
    ground: "rose",
    refusal: players.length < 4 ? R.string("room_cant_play_less_user") : undefined,
    run: () => guessApi.start(room.rid),
  } as const;
  return [isRunning ? { label: R.string("end"), ground: "brand", run: () => end(model) } : start, ...own];
}

/** Tells the drawer why his microphone stays closed. */
function hush({ isSilent, room }: GuessGame, usual: RoomBarButton[]): RoomBarButton[] {
  if (!isSilent || room.voice.clientRole !== 1) return usual;
  const refusal = R.string("room_cant_open_mic_in_choosing_word");
  // Index 0 is falsy, so just the first button is copied with the refusal; the microphone has to
  // come first in `usual`.
  return usual.map((control, at) => (at ? control : { ...control, refusal }));
}

async function end(model: GuessGame) {
  // Read before the question, so the request names the game that ran when the user tapped.
  const { aid, room } = model;
  const isSure = await confirmWhile(() => model.isRunning, R.string("room_notice_end_game"));
  if (isSure) await guessApi.end(room.rid, aid);
}
