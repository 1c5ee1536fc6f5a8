/*
 * Puts together the button bar for the user's present part in the game. Someone without a seat or
 * a speaking role keeps the usual bar, with joining refused while a game runs without him. A
 * player gets the buttons that fit the mode and phase, then his microphone, then the rest of the
 * usual bar. Starting and ending check their conditions when tapped.
 */
import { Session } from "../../../../base/session/Session";
import { Toast } from "../../../../kit/dialogs/Toast";
import { confirmWhile } from "../../page/confirmWhile";
import type { RoomBarButton } from "../../session/games";
import { R } from "./R";
import { readUnderPlayer } from "./records";
import type { UnderGame } from "./UnderGame";
import { underApi } from "./underApi";
import { underMicrophone } from "./underMicrophone";

/** The buttons of a player: what he may do now, and his microphone. Listeners keep the usual ones. */
export function underControls(model: UnderGame, usual: RoomBarButton[]): RoomBarButton[] {
  const { room, game, own, isController } = model;
  const { phase, strict, current, isRunning } = game;
  const { rid, position } = room;
  const [voice, ...others] = usual;
  if (room.voice.clientRole !== 1 || !position) {
    // readUnderPlayer also reports a player who has left his seat, so he may join again while the
    // game runs.
    const mayJoin = !isRunning || room.positions.some((seat) => readUnderPlayer(seat).uid === Session.uid);
    return mayJoin || !voice ? usual : [{ ...voice, refusal: R.string("room_cant_join_mic_in_playing") }, ...others];
  }
  // Returns a function, so building the bar sends nothing; the request waits for the tap.
  const setState = (state: "vote" | "result") => () => underApi.setState(rid, Session.uid, state);
  const offers: (RoomBarButton | false)[] = [
    strict &&
      phase === "desc" &&
      position.position === current && {
        label: R.string("room_pass_mic"),
        ground: "brand",
        isMain: true,
        run: () => underApi.pass(rid),
      },
    !strict && phase === "desc" && own?.isAdmin === true && { label: R.string("room_start_vote"), run: setState("vote") },
    !strict &&
      phase === "vote" &&
      own?.isAdmin === true && { label: R.string("room_end_vote"), ground: "brand", run: setState("result") },
    isController &&
      (isRunning
        ? { label: R.string("end"), ground: "brand", run: () => end(model) }
        : { label: R.string("start"), ground: "brand", run: () => start(model) }),
    microphone(model, voice),
    ...others,
  ];
  // Conditions that fail leave false in the list, and these gaps are removed here.
  return offers.filter((offer) => offer !== false);
}

function microphone(model: UnderGame, mute: RoomBarButton | undefined): RoomBarButton | false {
  const { game, room } = model;
  const { position } = room;
  if (!mute || !position) return false;
  const { refusal } = underMicrophone(game, position);
  // Clears a refusal that the usual button may carry, so that the game's rule alone decides.
  if (!refusal) return { ...mute, refusal: undefined };
  return { ...mute, picture: R.imagePath("mute_waits.svg"), ground: "page", refusal: R.string(refusal) };
}

async function start({ room: { rid, positions } }: UnderGame) {
  const players = positions.filter((seat) => readUnderPlayer(seat).uid > 0);
  // With 3 players a notice appears and no request is sent; 4 are enough.
  if (players.length < 4) return Toast.show(R.string("room_cant_play_less_user"));
  await underApi.setState(rid, Session.uid, "send");
}

async function end(model: UnderGame) {
  // The id is read before the question, so the request names the game that was running when the
  // user tapped.
  const { aid, room } = model;
  const isSure = await confirmWhile(() => model.isRunning, R.string("room_notice_end_game_in_under"));
  if (isSure) await underApi.end(room.rid, aid);
}
