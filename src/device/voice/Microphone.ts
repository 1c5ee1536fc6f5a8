import { openMicrophone } from "../permissions";

/** The microphone, open while the user may speak. Asks him once, and closes a track that arrives too late. */
export class Microphone {
  track: MediaStreamTrack | undefined;
  #wanted = false;
  #muted = false;
  #asking = false;
  readonly #changed: () => void;
  readonly #refused: (error: unknown) => void;
  readonly #withheld: (isWithheld: boolean) => void;
  #isWithheld = false;

  /** `withheld`: the user is not muted, but the phone blocks the sound, for a call or because of a switch. */
  constructor(changed: () => void, refused: (error: unknown) => void, withheld: (isWithheld: boolean) => void) {
    this.#changed = changed;
    this.#refused = refused;
    this.#withheld = withheld;
  }

  /**
   * Sets whether the user may speak, and is muted; a muted microphone is not opened. After a refusal he is asked again only
   * when he unmutes or gets a new role.
   */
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
    // the headset was unplugged: opens another microphone, at once or when the user unmutes
    track.onended = async () => {
      if (this.track !== track) return;
      this.track = undefined;
      if (!this.#muted) await this.#ask();
      this.#settle();
    };
  }
}
