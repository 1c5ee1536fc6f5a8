import { makeAutoObservable, reaction } from "mobx";
import { Util } from "../base/phone/Util";
import { toObject } from "../base/read";
import { overlays } from "../toolkit/overlays";
import { Agora } from "./Agora";
import { recordings } from "./recordings";

/**
 * Decides alone whether the microphone is open. It opens once the user wants to speak, his session has the voice engine and he
 * has seen the app. It stays open in the background and after a reconnect, but is closed while the app is locked (until the
 * user has seen it again) and during recordings.
 */
export class MicrophoneGate {
  /** Whether the session has the engine. With "joins" it is still entering the channel. */
  engine: "elsewhere" | "joins" | "is here" = "elsewhere";
  /** Whether the channel carries sound. */
  isConnected = false;
  /** Whether the phone blocks the microphone, for a call of its own or because of a switch. */
  private isWithheld = false;
  private isKnown = false;
  private readonly wants: () => boolean;

  constructor(wants: () => boolean, life: AbortSignal) {
    this.wants = wants;
    makeAutoObservable<this, "wants">(this, { wants: false });
    const options = { signal: life, fireImmediately: true };
    reaction(
      // forgets that the user has seen the app when it is locked, as another person may hold the phone
      () => (this.isWanted && !overlays.isLocked ? Util.isAppActive : undefined),
      (looks) => (this.isKnown = looks !== undefined && (looks || this.isKnown)),
      options,
    );
    // undefined while no channel is joined, so that each join, which starts muted, unmutes again
    reaction(
      () => (this.engine === "is here" ? this.isWanted && this.isKnown && !recordings.isAny : undefined),
      (isOn) => isOn !== undefined && Agora.muteLocalAudioStream(!isOn).catch(console.warn),
      options,
    );
  }

  get hasEngine() {
    return this.engine !== "elsewhere";
  }

  private get isWanted() {
    return this.hasEngine && this.wants();
  }

  /** Why the others cannot hear the user now, even if he wants to speak. */
  get hurdle() {
    if (!this.isConnected) return "line";
    if (this.isWithheld) return "withheld";
    return this.isWanted && !this.isKnown ? "unseen" : undefined;
  }

  /** Whether the others hear the user. Icons show this, and the others are told so. */
  get isOpen() {
    return this.isReady && !recordings.isAny;
  }

  /** As `isOpen`, but stays true during a recording, so that its end is not announced as an opened microphone. */
  get isReady() {
    return this.isWanted && this.hurdle === undefined;
  }

  follow(engine: MicrophoneGate["engine"]) {
    this.engine = engine;
    if (engine !== "is here") this.isConnected = this.isWithheld = false;
  }

  handleMessage(type: string, message: unknown) {
    const { isWithheld, tellsReturn } = toObject(message);
    if (type === "onJoinChannelSuccess") this.isConnected = true;
    else if (type === "onLeaveChannel") this.isConnected = false;
    // ignored from engines that report no reconnect, or else the microphone would look closed forever
    else if (type === "onConnectionInterrupted" && tellsReturn) this.isConnected = false;
    else if (type === "onMicrophoneWithheld") this.isWithheld = isWithheld === true;
  }
}
