import { makeAutoObservable, reaction } from "mobx";
import { Util } from "../base/phone/Util";
import { toObject } from "../base/read";
import { overlays } from "../toolkit/overlays";
import { Agora } from "./Agora";
import { recordings } from "./recordings";

/**
 * Decides whether a microphone is open, and alone gives the engine that order. It is while its user wants it, the engine is
 * his session's, and he has looked at the app since. That he looks away later closes nothing, nor does a line that comes back;
 * the app's lock does until he has opened it, and a recording as long as it runs.
 */
export class MicrophoneGate {
  /** Whether the session has the engine, which may still be on its way into the channel. */
  engine: "elsewhere" | "joins" | "is here" = "elsewhere";
  /** The channel carries sound. */
  isConnected = false;
  /** The phone itself keeps the sound back, for a call of its own or because of a switch. */
  private isWithheld = false;
  private isKnown = false;
  private readonly wants: () => boolean;

  constructor(wants: () => boolean, life: AbortSignal) {
    this.wants = wants;
    makeAutoObservable<this, "wants">(this, { wants: false });
    const options = { signal: life, fireImmediately: true };
    reaction(
      // whoever stands before the lock may be somebody else
      () => (this.isWanted && !overlays.isLocked ? Util.isAppActive : undefined),
      (looks) => (this.isKnown = looks !== undefined && (looks || this.isKnown)),
      options,
    );
    // between two channels this is undefined: each way in begins silent, and gets its order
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

  /** Why nobody could hear him now, whatever he wants. */
  get hurdle() {
    if (!this.isConnected) return "line";
    if (this.isWithheld) return "withheld";
    return this.isWanted && !this.isKnown ? "unseen" : undefined;
  }

  /** The others hear him: what icons show, and what they are told. */
  get isOpen() {
    return this.isReady && !recordings.isAny;
  }

  /** Stays true during a recording, so that its end is not announced as a microphone that opens. */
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
    // most engines come back without a word, and would be on air under a sign that says otherwise
    else if (type === "onConnectionInterrupted" && tellsReturn) this.isConnected = false;
    else if (type === "onMicrophoneWithheld") this.isWithheld = isWithheld === true;
  }
}
