import { makeAutoObservable, observableRef, reaction, when } from "mobx";
import type { Push } from "../../../../wire/pushes";
import { eventCenter } from "../../../base/events";
import { Config, setting } from "../../../base/phone/Config";
import { toInt, toObject, toText } from "../../../base/read";
import { Toast } from "../../../kit/dialogs/Toast";
import { handleMicrophoneError } from "../../../kit/voice/handleMicrophoneError";
import { Agora } from "../../../link/Agora";
import type { MicrophoneGate } from "../../../link/MicrophoneGate";
import { VoiceSession } from "../../../link/VoiceSession";
import { VqWebSocket } from "../../../link/VqWebSocket";
import { R } from "../R";

declare module "../../../base/events" {
  interface EventMap {
    /** Microphones of the user and of his partner `uid`: 0 is not in the channel, 1 muted, 2 open. */
    "Game.Audio.Role": { currentState: MicState; uid: number; joinedState: MicState };
  }
}

export type MicState = 0 | 1 | 2;

/** The lobby in which the user has muted himself, so that he stays muted after a reload. */
const silent = setting("duel.silent", { of: "account", secret: false });

const question = () => ({ text: R.string("duel_need_microphone"), positive: R.string("duel_open_settings") });

/** The voices of two players. The microphone opens with the lobby, and always closes with it. */
export class GameAudio {
  joinedState: MicState = 0;
  /** The partner's uid. */
  peer = 0;
  /** Whether the user has muted himself. Kept while a call uses the voice engine. */
  private isMute = false;
  private air: MicrophoneGate | undefined = undefined;
  #rid = "";
  readonly #others = new Set<number>();
  readonly #life: AbortSignal;

  constructor(life: AbortSignal) {
    this.#life = life;
    makeAutoObservable<this, "air">(this, { air: observableRef }, { autoBind: true });
  }

  get currentState(): MicState {
    if (!this.air?.isConnected) return 0;
    return this.air.isOpen ? 2 : 1;
  }

  /** Joins the voice channel of the lobby, after the end of a call if the user is in one. */
  start(rid: string, token: string) {
    this.#rid = rid;
    this.isMute = Config.get(silent) === rid;
    this.#life.addEventListener("abort", () => Config.delete(silent), { once: true });
    eventCenter.addListener("Websocket.Event.Message", this.hearPeer, this.#life);
    when(
      () => !VoiceSession.isCalling,
      () => this.begin(token),
      { signal: this.#life },
    );
  }

  private begin(token: string) {
    const prepare = () => [Agora.setClientRole(1)];
    const session = new VoiceSession({
      life: this.#life,
      channel: () => ({ name: this.#rid, token, profile: 1, isLoud: false, prepare }),
      wants: () => !this.isMute,
      handleEngineEvent: this.handleEngineEvent,
      fail() {}, // no message, because the player's card shows that the voice is not connected
    });
    this.air = session.air;
    session.join();
    const options = { signal: this.#life };
    reaction(() => session.air.hasEngine, this.forget, options);
    reaction(
      () => ({ state: this.currentState, isReady: session.air.isReady, isMute: this.isMute }),
      ({ isReady }, before) => {
        this.tell();
        // tells the user, because his microphone has opened without a tap
        if (isReady && !before.isReady && !before.isMute) Toast.show(R.string("duel_voice_on"));
      },
      options,
    );
  }

  /** Changes the partner. The new one may already be in the voice channel. */
  meet(uid: number) {
    if (uid === this.peer) return;
    this.peer = uid;
    this.joinedState = 0;
    this.tell();
  }

  /** Switches the microphone to the opposite of what the user's own card shows. */
  async toggle() {
    if (!this.currentState) throw new Error(R.string("duel_no_voice_yet"));
    if (this.air?.hurdle === "withheld") throw new Error(R.string("duel_sound_withheld"));
    this.isMute = this.currentState === 2;
    Config.set(silent, this.isMute ? this.#rid : "");
  }

  /** Tells the running game who can be heard. */
  private show() {
    const { peer: uid, currentState, joinedState } = this;
    eventCenter.emit("Game.Audio.Role", { currentState, uid, joinedState });
  }

  /** Reports both microphones to the game, and the user's own to the partner if he is in the channel. */
  private tell() {
    this.show();
    if (!this.#others.has(this.peer)) return;
    void VqWebSocket.instance.send("gameAudio", {
      target: this.peer,
      rid: this.#rid,
      enabled: Number(this.currentState === 2),
    });
  }

  /** Forgets who is in the channel, because the engine announces everybody again when it rejoins. */
  private forget() {
    this.#others.clear();
    this.joinedState = 0;
  }

  private hearPeer({ name, data }: Push) {
    if (name !== "game.audio.enabled") return;
    const { rid, uid, enabled } = toObject(data);
    if (toText(rid) !== this.#rid || toInt(uid) !== this.peer) return;
    this.joinedState = toInt(enabled) > 0 ? 2 : 1;
    this.show();
  }

  private handleEngineEvent(type: string, message: unknown) {
    const { uid } = toObject(message);
    const isPeer = toInt(uid) === this.peer;
    if (type === "onUserJoined") {
      this.#others.add(toInt(uid));
      if (isPeer) this.tell();
    } else if (type === "onUserOffline") {
      this.#others.delete(toInt(uid));
      if (isPeer) this.joinedState = 0;
      this.show();
    } else if (type === "onConnectionInterrupted") Toast.show(R.string("duel_voice_lost"));
    else if (type === "onAudioRouteChanged" && (message === "default" || message === "earpiece"))
      Agora.setEnableSpeakerphone(true).catch(() => {});
    else if (handleMicrophoneError(type, message, question())) this.isMute = true;
  }
}
