import { makeAutoObservable, runInAction } from "mobx";
import type { Push } from "../../../../wire/pushes";
import { eventCenter } from "../../../base/events";
import { toInt, toMap, toText } from "../../../base/read";
import { Toast } from "../../../kit/dialogs/Toast";
import { checkMicrophone } from "../../../kit/voice/checkMicrophone";
import { Agora } from "../../../link/Agora";
import { AgoraError } from "../../../link/AgoraError";
import { isMicrophoneSilent } from "../../../link/isMicrophoneSilent";
import { joinVoice } from "../../../link/joinVoice";
import { VoiceSession } from "../../../link/VoiceSession";
import { VqWebSocket } from "../../../link/VqWebSocket";
import { R } from "../R";

declare module "../../../base/events" {
  interface EventMap {
    /** Who of the two can be heard: 0 is not in the channel, 1 silent, 2 open. `uid` is the other one. */
    "Game.Audio.Role": { currentState: MicState; uid: number; joinedState: MicState };
  }
}

export type MicState = 0 | 1 | 2;

const askForMicrophone = () =>
  checkMicrophone({ text: R.string("duel_need_microphone"), positive: R.string("duel_open_settings") });

/** The voices of two who play. The microphone opens with the lobby, and closes with it whatever ends it. */
export class GameAudio {
  currentState: MicState = 0;
  joinedState: MicState = 0;
  /** With whom we play. */
  peer = 0;
  #rid = "";
  #token = "";
  /** Silent by the user's own will, also after a call has taken the engine for a while. */
  #isMute = false;
  readonly #others = new Set<number>();
  readonly #life: AbortSignal;

  constructor(life: AbortSignal) {
    this.#life = life;
    makeAutoObservable(this, {}, { autoBind: true });
  }

  start(rid: string, token: string) {
    [this.#rid, this.#token] = [rid, token];
    eventCenter.addListener("Websocket.Event.Message", this.hearPeer, this.#life);
    new VoiceSession(this.begin, this.#life).join();
  }

  /** Another one than before may have come. He can have been in the channel first. */
  meet(uid: number) {
    if (uid === this.peer) return;
    this.peer = uid;
    this.joinedState = 0;
    this.tell();
  }

  async enabledAudio(on: boolean) {
    if (!this.currentState) throw new Error(R.string("duel_no_voice_yet"));
    await Agora.muteLocalAudioStream(!on);
    this.#isMute = !on;
    this.set({ currentState: on ? 2 : 1 });
    return this.currentState;
  }

  async toggle() {
    await this.enabledAudio(this.currentState !== 2);
  }

  private set(states: Partial<Pick<GameAudio, "currentState" | "joinedState">>) {
    runInAction(() => Object.assign(this, states));
    this.tell();
  }

  /** `enabled`: what the other one sees of our microphone. */
  private tell(enabled = this.currentState === 2) {
    this.show();
    if (!this.peer || !this.#others.has(this.peer)) return;
    void VqWebSocket.instance.send("gameAudio", { target: this.peer, rid: this.#rid, enabled: Number(enabled) });
  }

  /** To the running game. */
  private show() {
    const { peer: uid, currentState, joinedState } = this;
    eventCenter.emit("Game.Audio.Role", { currentState, uid, joinedState });
  }

  private async begin(turn: AbortSignal) {
    turn.addEventListener("abort", () => this.rest(), { once: true });
    try {
      await Agora.onMessageReceived(({ type, message }) => this.hear(type, message), turn); // first: who is there already is told at once
      if (turn.aborted) return;
      const prepare = () => [Agora.setClientRole(1)];
      await joinVoice({ name: this.#rid, token: this.#token, profile: 1, isLoud: false, prepare });
      if (turn.aborted) return;
      if (this.#isMute) await Agora.muteLocalAudioStream(true);
    } catch (error) {
      return console.warn("No voice", error);
    }
    if (turn.aborted) return;
    this.set({ currentState: this.#isMute ? 1 : 2 });
    if (!this.#isMute) Toast.show(R.string("duel_voice_on"));
  }

  /** The engine is elsewhere. */
  private rest() {
    this.#others.clear();
    this.currentState = this.joinedState = 0;
    if (!this.#life.aborted) this.tell();
  }

  private hearPeer({ name, data }: Push) {
    if (name !== "game.audio.enabled") return;
    const { rid, uid, enabled } = toMap(data);
    if (toText(rid) !== this.#rid || toInt(uid) !== this.peer) return;
    this.joinedState = toInt(enabled) > 0 ? 2 : 1;
    this.show();
  }

  private hear(type: string, message: unknown) {
    const { uid, code } = toMap(message);
    if (type === "onUserJoined") {
      this.#others.add(toInt(uid));
      if (toInt(uid) === this.peer) this.tell();
    } else if (type === "onUserOffline") {
      this.#others.delete(toInt(uid));
      if (toInt(uid) === this.peer) this.set({ joinedState: 0 });
    } else if (type === "onConnectionInterrupted") Toast.show(R.string("duel_voice_lost"));
    else if (isMicrophoneSilent(type, toInt(code))) askForMicrophone();
    else if (type === "onError") this.complain(AgoraError[toInt(code)]);
    else if (type === "onAudioRouteChanged" && (message === "default" || message === "earpiece"))
      Agora.setEnableSpeakerphone(true).catch(() => {});
  }

  private complain(error: (typeof AgoraError)[number] | undefined) {
    if (!error) return;
    this.tell(false);
    Toast.show(error.message);
    if (error.level > 0) askForMicrophone();
  }
}
