import { openMicrophone } from "../permissions";

/** The microphone while somebody may speak. It asks the user once, and closes whatever arrives too late. */
export class Microphone {
  track: MediaStreamTrack | undefined;
  #wanted = false;
  #muted = false;
  #asking = false;
  readonly #changed: () => void;
  readonly #refused: (error: unknown) => void;
  readonly #withheld: (isWithheld: boolean) => void;
  #isWithheld = false;

  /** `withheld`: its owner speaks, and the phone itself keeps the sound back, for a call or because of a switch. */
  constructor(changed: () => void, refused: (error: unknown) => void, withheld: (isWithheld: boolean) => void) {
    this.#changed = changed;
    this.#refused = refused;
    this.#withheld = withheld;
  }

  /** A muted microphone that is not open yet stays closed. After a refusal only a new wish to speak asks again. */
  async set(wanted: boolean, muted: boolean) {
    const wasAsked = this.#wanted && !this.#muted;
    this.#wanted = wanted;
    this.#muted = muted;
    if (wanted && !muted && !wasAsked && !this.track) await this.#ask();
    this.#settle();
  }

  #settle() {
    if (!this.#wanted) {
      this.track?.stop();
      this.track = undefined;
    }
    if (this.track) this.track.enabled = !this.#muted;
    const isWithheld = !this.#muted && this.track?.muted === true;
    if (isWithheld !== this.#isWithheld) this.#withheld(isWithheld);
    this.#isWithheld = isWithheld;
    this.#changed();
  }

  async #ask() {
    if (this.#asking) return;
    this.#asking = true;
    await this.#open().catch(this.#refused);
    this.#asking = false;
  }

  async #open() {
    const audio = { echoCancellation: true, noiseSuppression: true, autoGainControl: true };
    const [track] = (await openMicrophone(audio)).getAudioTracks();
    if (!track) return;
    this.track = track;
    track.onmute = track.onunmute = () => this.#settle();
    // a headset was pulled out: go on with another one, or look for it once its owner wants to be heard
    track.onended = async () => {
      if (this.track !== track) return;
      this.track = undefined;
      if (!this.#muted) await this.#ask();
      this.#settle();
    };
  }
}
