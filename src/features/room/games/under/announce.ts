/*
 * Turns the game's news from the room into notices, chat lines, sounds and dialogs. `hear`
 * receives each one, drops it if it equals the one before, and passes its data to the handler in
 * `news` with the same name. The handlers take the round's state from the room's config and not
 * from the news, and the details of votes and ends from the news itself. `last` is shared: `hear`
 * sets it, and the handlers that open a dialog pass it to `show`.
 */
import { type UnderNews, type UnderOutcome, underNews, underOutcomes } from "../../../../../wire/under";
import { AudioPlayHelper } from "../../../../base/media/AudioPlayHelper";
import { oneOf, toInt, toList, toMap } from "../../../../base/read";
import { Toast } from "../../../../kit/dialogs/Toast";
import { stack } from "../../../../toolkit/stack";
import { showTurn } from "../../page/showTurn";
import { stages } from "../../page/stages";
import type { ChatRoomData } from "../../session/ChatRoomData";
import { R } from "./R";
import { readGame } from "./records";
import { pkLine, resultLine } from "./resultLine";
import { readEnd, readVote } from "./results/readResult";

type Told = Record<string, unknown>;

/** Tells what happens in the game: in short notices, in the chat, and how votes and games end in dialogs. */
export function announce(room: ChatRoomData, life: AbortSignal) {
  const show = stages(room, life);
  const say = (text: string) => room.chat.sendLocalMessage(text);
  // A visitor without a seat counts as -1, because 0 is a real position.
  const sayResult = (type: UnderOutcome, votes: unknown, seats: number[]) =>
    say(resultLine({ type, votes, seats, positions: room.positions, own: room.position?.position ?? -1 }));
  let last = "";

  const news: Record<UnderNews, (told: Told) => void> = {
    "game.under.send"({ populace, under }) {
      show("send");
      if (room.isMic) Toast.show(R.string("room_game_was_starting"));
      say(R.string("room_under_start_intro", toInt(under), toInt(populace)));
    },
    "game.under.ready": () => show("ready"),
    "game.under.desc"() {
      const { current } = readGame(room.config);
      show("turn"); // a result would cover whose it is
      // Visitors without a seat hear nothing of turns, nor does anyone while no player is current.
      if (!room.position || current < 0) return;
      if (room.position.position !== current) return Toast.show(R.string("room_num_player_start_des", current + 1));
      // A function and not a value, so that each call reads the config anew and turns false once
      // the turn has passed on.
      const isTurn = () => readGame(room.config).current === room.position?.position;
      showTurn(R.string("room_u_turn_des"), isTurn, life);
      AudioPlayHelper.playAudio("under_desc");
    },
    "game.under.vote"() {
      show("vote");
      const { strict } = readGame(room.config);
      const text = strict ? "room_under_start_vote_with_times" : "room_start_vote_one_line";
      if (room.voice.clientRole === 1) Toast.show(R.string(text));
    },
    "game.under.continue"(told) {
      // For "none" there is a chat line and a notice, but no dialog.
      const type = oneOf(underOutcomes, told.type, "none");
      if (type === "none") {
        say(R.string("room_all_abstain_restart_desc"));
        return Toast.show(R.string("room_all_abstain_restart_desc"));
      }
      const vote = readVote(told, room.positions);
      // Without a readable vote there is neither a dialog nor a chat line.
      if (!vote) return;
      const seats = toList(told.data).map((seat) => toInt(seat, -1));
      show(last, 0, () => stack.open("/under/vote", vote));
      sayResult(type, told.votes, seats);
      if (room.isMic && pkLine(type, seats)) Toast.show(pkLine(type, seats));
    },
    "game.under.end"(told) {
      const result = readEnd(told, room.positions);
      show(last, 0, () => stack.open("/under/result", result));
      const votes = toMap(told.votes);
      const losers = result.loser.players.map(({ position }) => position);
      // With losers at 1 and 4 and votes only under "4", the chat line names seat 4 alone.
      const isNew = (position: number) => position in votes; // who was out before cannot have any
      sayResult("loser", votes, losers.filter(isNew));
    },
  };

  /** A line that comes back brings the last news once more. */
  const hear = ({ op, data }: Told) => {
    const { current, round } = readGame(room.config);
    // The round and the current player belong to the key, since two turns can bring the same `op`
    // and `data`. With `current` 2 and then 3 both are told; with 2 twice, only the first. Just
    // the latest key is kept, so the same news is told again after a different one.
    const heard = JSON.stringify([op, data, round, current]);
    if (heard === last) return;
    // Set before the handler runs, because `show` must get the key of this news and not of the one
    // before.
    last = heard;
    const known = oneOf(underNews, op);
    if (known) news[known](toMap(data));
  };
  room.events.addListener("room.game.under", hear, life);
}
