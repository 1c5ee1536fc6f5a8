export interface MusicOptions {
  /** Whether only this phone plays the music. */
  loopback: boolean;
  /** The others hear the music instead of the microphone. */
  replace: boolean;
  /** How often it plays; -1: until it is stopped. */
  cycle: number;
}

/** Plays music on this phone, and sends it to the voice channel unless `loopback` is set. */
export class MusicOutput {
  readonly #audio = new Audio();
  readonly #context = new AudioContext();
  readonly #gain = this.#context.createGain();
  readonly #mix = this.#context.createMediaStreamDestination();
  readonly #options: MusicOptions;
  #microphone: MediaStreamAudioSourceNode | undefined;

  constructor(file: Blob, options: MusicOptions) {
    this.#options = options;
    this.#audio.src = URL.createObjectURL(file);
    let rounds = options.cycle;
    this.#audio.onended = () => --rounds && this.#audio.play().catch(() => {});
    this.#context.createMediaElementSource(this.#audio).connect(this.#gain);
    this.#gain.connect(this.#context.destination);
    this.#gain.connect(this.#mix);
  }

  /** The track to send while this music plays. */
  trackWith(microphone: MediaStreamTrack | undefined): MediaStreamTrack | undefined {
    if (this.#options.loopback) return microphone;
    this.#microphone?.disconnect();
    this.#microphone = undefined;
    if (microphone && !this.#options.replace) {
      this.#microphone = this.#context.createMediaStreamSource(new MediaStream([microphone]));
      this.#microphone.connect(this.#mix);
    }
    return this.#mix.stream.getAudioTracks()[0];
  }

  play() {
    this.wake();
    return this.#audio.play();
  }

  pause() {
    this.#audio.pause();
  }

  /** Resumes the sound. After a call or a lock, Safari leaves the context "interrupted", not "suspended". */
  wake() {
    if (this.#context.state !== "running") this.#context.resume().catch(() => {});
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
