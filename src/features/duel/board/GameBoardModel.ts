import { makeAutoObservable, runInAction } from "mobx";
import type { Push } from "../../../../wire/pushes";
import { eventCenter } from "../../../base/events";
import { getManager } from "../../../base/managers";
import { toInt, toObject, toText } from "../../../base/read";
import { Session } from "../../../base/session/Session";
import { Toast } from "../../../kit/dialogs/Toast";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { Query } from "../../../kit/loading/Query";
import { Im } from "../../../link/im/Im";
import { runEvery } from "../../../toolkit/timers";
import { enterGame } from "../duelApi";
import type { GameLobby } from "../lobby/GameLobby";
import { R } from "../R";
import { runningGame } from "../runningGame";
import { GameFrameModel } from "./GameFrameModel";

/** The running game: its own page, and the controls over it. */
export class GameBoardModel {
  /** The `rid` for a rematch. Empty until this game ends, and again once the user has invited. */
  nextRid = "";
  readonly view: Query<GameFrameModel>;
  /** Whether the game has sent its first message. */
  #listens = false;
  readonly again = new AsyncAction(() => this.invite());

  constructor(
    readonly lobby: GameLobby,
    readonly joined: { rid: string; gid: number },
  ) {
    const { life } = lobby.entry;
    makeAutoObservable(this, { lobby: false, joined: false, view: false, again: false }, { autoBind: true });
    this.view = new Query(life, async (signal) => {
      const game = await enterGame(joined.gid, joined.rid, signal);
      return new GameFrameModel(game, { handleMessage: this.handleMessage, ready: this.begin }, life);
    });
    eventCenter.addListener("Websocket.Event.Message", this.hearService, life);
    eventCenter.addListener("Game.Audio.Role", this.showMicrophones, life);
    runEvery(1500, life, this.showMicrophones); // repeated, because some games start to listen late
  }

  gift() {
    getManager("gift").showPrivateGiftPanel({ uid: this.lobby.partner });
  }

  /** Handles the game's messages. A game may only switch the user's own microphone and close itself. */
  private handleMessage({ action, data }: Record<string, unknown>) {
    if (action === "close") this.lobby.leave();
    else if (action === "profile" && toInt(toObject(data).uid) === Session.uid) this.lobby.mute.run();
  }

  private begin() {
    this.#listens = true;
    this.showMicrophones();
  }

  private showMicrophones() {
    if (!this.#listens) return;
    const { audio, partner } = this.lobby;
    const calls = [`enableMic(${Session.uid}, ${audio.currentState === 2});`];
    if (partner > 0) calls.push(`enableMic(${partner}, ${audio.joinedState === 2});`);
    this.view.value?.injectJavaScript(calls.join(""));
  }

  private hearService({ name, data }: Push) {
    if (name !== "game.end") return;
    const { rid, gid, new_rid } = toObject(data);
    if (toText(rid) !== this.joined.rid || toInt(gid) !== this.joined.gid) return;
    this.nextRid = toText(new_rid);
    runningGame.end();
  }

  private async invite() {
    const { nextRid, lobby, joined } = this;
    this.nextRid = "";
    const refusal = await Im.sendGameMessage(`${lobby.partner}`, `${joined.gid}`, nextRid);
    if (lobby.entry.life.aborted) return; // the partner has sent his own invitation, and the next game is already open
    if (refusal === undefined) lobby.leave(R.string("duel_invited"));
    else {
      runInAction(() => (this.nextRid = nextRid));
      Toast.show(refusal || R.string("duel_not_invited"));
    }
  }
}
