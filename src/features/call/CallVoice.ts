import { makeAutoObservable, observableRef, reaction, when } from "mobx";
import type { AgoraDestoryReason } from "../../../wire/voice";
import { toInt, toItems, toObject } from "../../base/read";
import { Toast } from "../../kit/dialogs/Toast";
import { handleMicrophoneError } from "../../kit/voice/handleMicrophoneError";
import { Agora } from "../../link/Agora";
import type { MicrophoneGate } from "../../link/MicrophoneGate";
import { VoiceSession } from "../../link/VoiceSession";
import { R } from "./R";
import type { CallScreenArgs } from "./register";

/** In milliseconds: so long a phone has to find a way for its sound. */
const patience = 15_000;
/** A voice, of 255. */
const audible = 20;

interface Listener {
  /** The other one is there, perhaps again after his line broke. */
  meet(): void;
  /** The other one is gone, or the channel is. */
  part(): void;
  end(reason: AgoraDestoryReason, text?: string): void;
}

const question = () => ({ text: R.string("call_need_microphone"), positive: R.string("call_open_settings") });

/** Both voices of a call. A room that the user is in falls silent for as long, and then goes on. */
export class CallVoice {
  isMute = false;
  isHigh = false;
  /** The other one is heard now. */
  isHeard = false;
  private air: MicrophoneGate | undefined = undefined;
  #heardAt = 0;
  readonly #call: CallScreenArgs;
  readonly #listener: Listener;
  readonly #life: AbortSignal;

  constructor(call: CallScreenArgs, listener: Listener, life: AbortSignal) {
    this.#call = call;
    this.#listener = listener;
    this.#life = life;
    makeAutoObservable<this, "air">(this, { air: observableRef }, { autoBind: true });
  }

  /** The phone itself keeps his voice back. */
  get isWithheld() {
    return this.air?.hurdle === "withheld";
  }

  join() {
    const { end } = this.#listener;
    const fail = () => end("Cancel", R.string("call_no_voice"));
    const session = new VoiceSession({
      life: this.#life,
      channel: () => this.channel,
      wants: () => !this.isMute,
      handleEngineEvent: this.handleEngineEvent,
      fail,
    });
    session.join();
    const { air } = session;
    this.air = air;
    const options = { signal: this.#life };
    when(() => air.isConnected, { ...options, timeout: patience }).catch(() => this.#life.aborted || fail());
    // a room or a game that he goes into meanwhile ends the call
    reaction(
      () => air.hasEngine,
      (hasEngine) => hasEngine || end("Cancel"),
      { ...options, fireImmediately: true },
    );
  }

  private get channel() {
    const { channelName: name, token } = this.#call;
    const prepare = () => [Agora.enableAudioVolumeIndication(500, 3)];
    return { name, token, profile: 0, isLoud: this.isHigh, prepare } as const;
  }

  toggleMute() {
    this.isMute = !this.isMute;
  }

  toggleHigh() {
    this.isHigh = !this.isHigh;
    this.useLoudspeaker();
  }

  useLoudspeaker() {
    Agora.setEnableSpeakerphone(this.isHigh).catch(() => {});
  }

  private handleEngineEvent(type: string, message: unknown) {
    const { uid, speakers } = toObject(message);
    const { meet, part } = this.#listener;
    const isPeer = toInt(uid) === this.#call.targetId;
    if (type === "onUserJoined" && isPeer) meet();
    else if ((type === "onUserOffline" && isPeer) || type === "onLeaveChannel")
      part(); // the channel may have put us out: the caller has hung up just before
    else if (type === "onAudioVolumeIndication") this.listen(speakers);
    else if (type === "onConnectionInterrupted") Toast.show(R.string("call_interrupted"));
    else if (handleMicrophoneError(type, message, question())) this.isMute = true;
  }

  private listen(speakers: unknown) {
    const { targetId } = this.#call;
    if (!toItems(speakers, ({ uid, volume }) => toInt(uid) === targetId && toInt(volume) >= audible).includes(true)) return;
    this.#heardAt = performance.now();
    this.isHeard = true;
  }

  /** Between two words nobody falls silent. */
  forget() {
    this.isHeard = performance.now() - this.#heardAt < 1500;
  }
}
