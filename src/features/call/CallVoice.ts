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

/** How long a phone may take to connect its sound, in milliseconds. */
const patience = 15_000;
/** The volume from which a voice counts as heard, of 255. */
const audible = 20;

interface Listener {
  /** The other side has joined, perhaps again after a lost connection. */
  meet(): void;
  /** The other side has left, or the channel has ended. */
  part(): void;
  end(reason: AgoraDestoryReason, text?: string): void;
}

const question = () => ({ text: R.string("call_need_microphone"), positive: R.string("call_open_settings") });

/** The voices of a call. A room that the user is in falls silent meanwhile, and goes on afterwards. */
export class CallVoice {
  isMute = false;
  isHigh = false;
  /** Whether the other side can be heard now. */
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

  /** Whether the phone itself blocks the user's microphone. */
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
    // ends the call if the user enters a room or a game meanwhile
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
      part(); // the channel may have removed the user, because the caller hung up just before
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

  /** Turns `isHeard` off 1.5 seconds after the last sound, so that it stays on between two words. */
  forget() {
    this.isHeard = performance.now() - this.#heardAt < 1500;
  }
}
