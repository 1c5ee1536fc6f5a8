export interface MusicOptions {
  /** Whether only this phone plays the music. */
  loopback: boolean;
  /** The others hear the music instead of the microphone. */
  replace: boolean;
  /** How often it plays; -1: until it is stopped. */
  cycle: number;
}

/** Plays one song at a time on this phone, and sends it to the voice channel unless `loopback` is set. */
export class MusicOutput {
  readonly #audio = new Audio();
  readonly #context = new AudioContext();
  readonly #gain = this.#context.createGain();
  readonly #mix = this.#context.createMediaStreamDestination();
  /** Undefined without a song. */
  #options: MusicOptions | undefined;
  #microphone: MediaStreamAudioSourceNode | undefined;
  /** Whether the browser wants a touch before it plays the song. */
  #isBlocked = false;

  constructor() {
    this.#context.createMediaElementSource(this.#audio).connect(this.#gain);
    this.#gain.connect(this.#context.destination);
    this.#gain.connect(this.#mix);
    this.wake();
  }

  /** Replaces the song. */
  load(file: Blob, options: MusicOptions) {
    this.#options = options;
    URL.revokeObjectURL(this.#audio.src);
    this.#audio.src = URL.createObjectURL(file);
    let rounds = options.cycle;
    this.#audio.onended = () => --rounds && this.play().catch(() => {});
  }

  /** The track to send while this player is open. */
  trackWith(microphone: MediaStreamTrack | undefined): MediaStreamTrack | undefined {
    if (!this.#options || this.#options.loopback) return microphone;
    this.#microphone?.disconnect();
    this.#microphone = undefined;
    if (microphone && !this.#options.replace) {
      this.#microphone = this.#context.createMediaStreamSource(new MediaStream([microphone]));
      this.#microphone.connect(this.#mix);
    }
    return this.#mix.stream.getAudioTracks()[0];
  }

  /** Plays the song. If the browser wants a touch first, the next one starts it. */
  async play() {
    if (!this.#options) return;
    this.#isBlocked = false;
    this.wake();
    await this.#audio.play().catch((error: DOMException) => {
      if (error.name !== "NotAllowedError") throw error;
      this.#isBlocked = true;
    });
  }

  pause() {
    this.#isBlocked = false;
    this.#audio.pause();
  }

  /** Resumes the sound. After a call or a lock, Safari leaves the context "interrupted", not "suspended". */
  wake() {
    if (this.#context.state !== "running") this.#context.resume().catch(() => {});
    if (!this.#options) this.#unlock();
    else if (this.#isBlocked) this.play().catch(() => {});
  }

  /** Starts the player without a song, as WebKit later plays songs only in one that a tap has started. */
  #unlock() {
    this.#audio.play().catch(() => {});
    this.#audio.pause();
  }

  set volume(percent: number) {
    this.#gain.gain.value = percent / 100;
  }

  /** The length of the music in milliseconds; undefined until the file is loaded. */
  get duration(): number | undefined {
    return Number.isFinite(this.#audio.duration) ? Math.round(this.#audio.duration * 1000) : undefined;
  }

  get position() {
    return Math.round(this.#audio.currentTime * 1000);
  }

  set position(ms: number) {
    this.#audio.currentTime = ms / 1000;
  }

  close() {
    this.#audio.pause();
    URL.revokeObjectURL(this.#audio.src);
    for (const track of this.#mix.stream.getTracks()) track.stop();
    void this.#context.close();
  }
}
