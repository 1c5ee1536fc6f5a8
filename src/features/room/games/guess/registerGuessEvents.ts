/*
 * Connects the room's event stream to the game model and its dialogs. Game operations arrive as
 * "room.game.guess" and go through a table of handlers, which open the result of a turn or the
 * final ranking. Drawings and likes arrive as "room.message" and go straight to the model. Both
 * listeners get the signal `life`.
 */
import { type GuessOperation, guessOperations } from "../../../../../wire/guess";
import { oneOf, toInt, toItems, toObject, toText } from "../../../../base/read";
import { Toast } from "../../../../kit/dialogs/Toast";
import { preloadScreen } from "../../../../toolkit/PageStack";
import { stack } from "../../../../toolkit/stack";
import { createDialogSlot } from "../../page/createDialogSlot";
import { registerGameEndNotice } from "../../page/registerGameEndNotice";
import { isDrawingMessage, type RoomMessage } from "../../session/RoomMessage";
import type { GuessGame } from "./GuessGame";
import { R } from "./R";
import { isLikeMessage } from "./results/isLikeMessage";
import { readGuessScore } from "./results/readGuessScore";

/** Handles the game's events: its start, and the ends of turns and games. */
export function registerGuessEvents(model: GuessGame, life: AbortSignal) {
  const { room } = model;
  const show = createDialogSlot(model, life);
  registerGameEndNotice(room, life);
  for (const dialog of ["/guess/result", "/guess/rank"] as const) preloadScreen(dialog); // or else they would open empty

  // Count and phase make up the name, for example "turn 3 choose" and then "turn 3 drawing", so
  // the two halves of a turn differ.
  const beginTurn = () => show(`turn ${model.game.count} ${model.game.phase}`);
  const news: { [Op in GuessOperation]?: (data: unknown) => void } = {
    "game.guess.ready"() {
      show("ready");
      Toast.show(R.string("room_game_was_starting"));
    },
    "game.guess.choose": beginTurn,
    "game.guess.draw": beginTurn,
    "game.guess.result"(data) {
      const { position, image, word } = toObject(data);
      // `position` is used as an index. If it points at no seat, the board still gets the final
      // drawing below, but no dialog opens.
      const drawer = room.positions[toInt(position)];
      const trace = model.read(toText(image));
      model.show(trace);
      if (!drawer) return;
      const { name, icon } = drawer;
      // Name, picture and drawing are picked now, so the dialog keeps this turn's drawer even if
      // the seat changes hands. The drawer himself can't send a like.
      const result = { game: model, answer: toText(word), name, icon, trace, canThumbsUp: !model.isDrawer };
      show(`result ${model.game.count}`, 0, () => stack.open("/guess/result", result));
    },
    "game.guess.end"(data) {
      // Data that is not a list is ignored, while an empty list still opens the ranking.
      if (Array.isArray(data)) show("end", 0, () => stack.open("/guess/rank", toItems(data, readGuessScore)));
    },
  };
  const tell = ({ op, data }: Record<string, unknown>) => {
    const known = oneOf(guessOperations, op);
    // The table is partial: a known operation without a handler does nothing.
    if (known) news[known]?.(data);
  };
  room.events.addListener("room.game.guess", tell, life);

  const handleMessage = (message: RoomMessage) => {
    // Must come before the return below, since a like is no drawing and the drawer has to count it
    // too.
    if (isLikeMessage(message)) model.noteLike();
    if (message.type !== "guess" || !isDrawingMessage(message) || model.isDrawer) return;
    const trace = model.read(toText(message.extra.image));
    // An undefined trace leaves the board as it is here, whereas the result of a turn is shown in
    // either case.
    if (trace) model.show(trace);
  };
  room.events.addListener("room.message", handleMessage, life);
}
