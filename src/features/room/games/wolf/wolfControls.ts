/*
 * Builds a player's bar buttons from the state of the game and carries out what they do.
 * `wolfControls` writes each possible button as an offer or false and then drops the false ones.
 * The microphone button is the usual one with the model's refusal laid over it. Starting and
 * ending check or ask something first, and only then send their request through `wolfApi`.
 */
import { Toast } from "../../../../kit/dialogs/Toast";
import { confirmWhile } from "../../page/confirmWhile";
import type { RoomBarButton } from "../../session/games";
import { R } from "./R";
import { readWolfPlayer } from "./records";
import type { WolfGame } from "./WolfGame";
import { wolfApi } from "./wolfApi";

/** The buttons of a seated player: his possible actions, then his microphone. Listeners get only the button to take a seat. */
export function wolfControls(model: WolfGame, usual: RoomBarButton[]): RoomBarButton[] {
  const { room, game, own, isHost, hasTurn } = model;
  const { rid, position } = room;
  if (room.voice.clientRole !== 1 || !position) {
    // An undefined refusal still overwrites the one the usual button carried, so outside a running
    // game this button has none.
    const refusal = game.isRunning && !own ? R.string("room_cant_join_mic_in_playing") : undefined;
    return usual.slice(0, 1).map((control) => ({ ...control, refusal }));
  }
  const isWolf = own?.role === "wolf" && !own.isDead;
  const offers: (RoomBarButton | false)[] = [
    isHost &&
      (game.isRunning
        ? { label: R.string("end"), run: () => end(model) }
        : { label: R.string("start"), ground: "brand", run: () => start(model) }),
    isWolf &&
      game.phase === "daytimeDesc" && {
        label: R.string("room_self_detonation"),
        isDestructive: true,
        run: () => wolfApi.explode(rid),
      },
    hasTurn && {
      label: R.string("room_pass_mic"),
      ground: "brand",
      isMain: true,
      run: () => wolfApi.pass(rid),
    },
    microphone(model, usual[0]),
  ];
  return offers.filter((offer) => offer !== false);
}

function microphone(model: WolfGame, mute: RoomBarButton | undefined): RoomBarButton | false {
  const { position, voice } = model.room;
  if (!mute || !position) return false;
  const { mayTalk, refusal } = model.microphone(position);
  const reason = refusal && R.string(refusal);
  // An undefined `mayTalk` lands here as well as false; with no reason beside it, the button is
  // passed on without a refusal.
  if (!mayTalk) return { ...mute, refusal: reason };
  // An open microphone keeps its button, but a tap only shows the reason; a muted one keeps its
  // usual action, so that the speaker can open it.
  return reason && !voice.muted ? { ...mute, run: () => Toast.show(reason) } : mute;
}

async function start(model: WolfGame) {
  const { rid, positions } = model.room;
  if (!model.game.mode) {
    Toast.show(R.string("room_first_to_set_game_mode"));
    return model.chooseMode();
  }
  // A seat counts with a `uid` or with an `origin` in its record, so eight users and one seat with
  // only an `origin` make the nine.
  const players = positions.filter((seat) => seat.uid || readWolfPlayer(seat).origin);
  if (players.length < 9) return Toast.show(R.string("room_cant_play_limit_9_people"));
  await wolfApi.start(rid);
}

async function end(model: WolfGame) {
  // `aid` is read before the dialog opens, so the request carries the one from the moment of the
  // tap, whatever the model holds by the time of the answer.
  const { aid, room } = model;
  const isSure = await confirmWhile(() => model.isRunning, R.string("room_notice_end_game_in_under"));
  if (isSure) await wolfApi.end(room.rid, aid);
}
