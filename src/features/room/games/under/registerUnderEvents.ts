/*
 * Turns the events of a running game into toasts, chat lines and dialogs for as long as the life
 * signal lasts. An event passes the check for repeats, is matched to a known operation, and then
 * reaches its handler in a table. The handlers read the model at that moment, and share one dialog
 * slot and the key of the latest event. Free description in the fun mode has no event for each
 * turn, so a MobX reaction watches the state for it instead.
 */
import { reaction } from "mobx";
import { type UnderOperation, type UnderOutcome, underOperations, underOutcomes } from "../../../../../wire/under";
import { AudioPlayHelper } from "../../../../base/media/AudioPlayHelper";
import { oneOf, toInt, toList, toObject } from "../../../../base/read";
import { Toast } from "../../../../kit/dialogs/Toast";
import { preloadScreen } from "../../../../toolkit/PageStack";
import { stack } from "../../../../toolkit/stack";
import { createDialogSlot } from "../../page/createDialogSlot";
import { createTurnNotifier } from "../../page/createTurnNotifier";
import { registerGameEndNotice } from "../../page/registerGameEndNotice";
import { showTurn } from "../../page/showTurn";
import { R } from "./R";
import { resultLine, whyNobodyIsOut } from "./resultLine";
import { readGameResult, readVote } from "./results/readResult";
import type { UnderGame } from "./UnderGame";

type Told = Record<string, unknown>;

/** Announces the game's events in notices and in the chat, and results in dialogs. */
export function registerUnderEvents(model: UnderGame, life: AbortSignal) {
  const { room } = model;
  const show = createDialogSlot(model, life);
  registerGameEndNotice(room, life);
  for (const dialog of ["/under/vote", "/under/result"] as const) preloadScreen(dialog); // or else they would open empty
  const say = (text: string) => room.chat.sendLocalMessage(text);
  const sayResult = (type: UnderOutcome, votes: unknown, seats: number[]) =>
    say(resultLine({ type, votes, seats, positions: room.positions, own: room.position?.position ?? -1 }));
  // The key of the latest event. It serves twice: to drop a repeat, and to name the dialog that
  // the event opens.
  let last = "";

  // Without a seat this compares undefined with a number, so it is false even while current is -1.
  const isTurn = () => model.game.current === room.position?.position;
  const tellTurn = () => {
    showTurn(R.string("room_u_turn_des"), isTurn, life);
    AudioPlayHelper.playAudio("under_desc");
  };
  // The condition goes in as a function, so that it reads the mode, the phase and the turn when it
  // is called, not when the room opens.
  const callUser = createTurnNotifier(() => model.game.strict && model.game.phase === "desc" && isTurn(), tellTurn, life);

  // The Record type demands a handler for each operation, so a new one in the wire types fails to
  // compile until it is handled here.
  const news: Record<UnderOperation, (told: Told) => void> = {
    "game.under.send"({ populace, under }) {
      show("send");
      if (room.isMic) Toast.show(R.string("room_game_was_starting"));
      say(R.string("room_under_start_intro", toInt(under), toInt(populace)));
    },
    "game.under.ready": () => show("ready"),
    "game.under.desc"() {
      const { current } = model.game;
      show("turn"); // closes a result, which would cover whose turn it is
      // The turn is told only to people on a seat, and only when the current seat is known.
      if (!room.position || current < 0) return;
      if (room.position.position === current) callUser();
      else Toast.show(R.string("room_num_player_start_des", current + 1));
    },
    "game.under.vote"() {
      show("vote");
      const text = model.game.strict ? "room_under_start_vote_with_times" : "room_start_vote_one_line";
      if (room.voice.clientRole === 1) Toast.show(R.string(text));
    },
    "game.under.continue"(told) {
      const type = oneOf(underOutcomes, told.type, "none");
      // A missing or unknown outcome also reads as "none", so it is told as a round in which all
      // abstained, and no dialog opens.
      if (type === "none") {
        say(R.string("room_all_abstain_restart_desc"));
        return Toast.show(R.string("room_all_abstain_restart_desc"));
      }
      const vote = readVote(told, room.positions);
      // Without a readable vote neither the dialog nor the chat line follows.
      if (!vote) return;
      const seats = toList(told.data).map((seat) => toInt(seat, -1));
      // handleMessage sets last before it calls the handler, so here it is already the key of this
      // very event.
      show(last, 0, () => stack.open("/under/vote", vote));
      sayResult(type, told.votes, seats);
      // The reason is empty when a player is out, and then no toast appears. A "pk" between seats
      // 0 and 2 names players 1 and 3.
      const reason = whyNobodyIsOut(type, seats);
      if (room.isMic && reason) Toast.show(reason);
    },
    "game.under.end"(told) {
      const result = readGameResult(told, room.positions);
      show(last, 0, () => stack.open("/under/result", result));
      const votes = toObject(told.votes);
      const losers = result.loser.players.map(({ position }) => position);
      // With losers on seats 1 and 3 and votes only for seat 3, just 3 is passed on. Seat 1 then
      // does not appear among those who abstained.
      const isNew = (position: number) => position in votes; // players who were out before have no votes
      sayResult("loser", votes, losers.filter(isNew));
    },
  };

  /** Handles an event of the game. Ignores the last one when a reconnect brings it again. */
  const handleMessage = ({ op, data }: Told) => {
    // The turn and the current seat belong to the key, because two events with equal op and data
    // can belong to different turns. Only a repeat directly after its twin is dropped.
    const heard = JSON.stringify([op, data, model.turn, model.game.current]);
    if (heard === last) return;
    last = heard;
    const known = oneOf(underOperations, op);
    if (known) news[known](toObject(data));
  };
  room.events.addListener("room.game.under", handleMessage, life);

  /** Whether players describe their words in any order. No event announces their turns then, so they get an explanation. */
  const isFree = () => room.isMic && !model.game.strict && model.game.phase === "desc";
  // The turn that has been explained already, so that leaving and entering the free description
  // within one turn does not repeat the toast.
  let explained = "";
  const explain = (isNow: boolean) => {
    if (!isNow || explained === model.turn) return;
    explained = model.turn;
    Toast.show(R.string(model.isAdmin ? "room_describe_then_open_vote" : "room_describe_then_vote"));
  };
  // Firing at once covers a user who arrives while the description is already running; later the
  // effect runs only when isFree changes.
  reaction(isFree, explain, { signal: life, fireImmediately: true });
}
