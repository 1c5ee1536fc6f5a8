import type { VoiceNotice, VoiceRole } from "../../../wire/voice";
import { Microphone } from "./Microphone";
import { type MusicOptions, MusicOutput } from "./MusicOutput";
import { VoiceOutput } from "./VoiceOutput";
import type { CreateTransport, VoiceTransport } from "./VoiceTransport";

/** Sends an event, named as in the voice SDK of phone apps. */
type Tell = (type: string, message: unknown) => void;

/** The voice SDK's codes for errors and warnings. */
const codes = { token: 110, removed: 123, elsewhere: 17, forbidden: 1027, noMicrophone: 1011, silent: 1031 };

/** Speaks and listens in one channel at a time. Reconnects by itself. */
export class VoiceEngine {
  readonly #createTransport: CreateTransport;
  readonly #tell: Tell;
  readonly #ears: VoiceOutput;
  readonly #life = new AbortController();
  readonly #microphone = new Microphone(
    () => this.#publish(),
    (error) => this.#refused(error),
    (isWithheld) => {
      this.#tell("onMicrophoneWithheld", { isWithheld });
      if (isWithheld) this.#tell("onWarning", { code: codes.silent });
    },
  );
  #profile = 0;
  #role: VoiceRole = 2;
  #muted = false;
  #stay: { token: string; channel: string; uid: number } | undefined;
  /** The channel that was joined last. */
  #channel = "";
  #link: VoiceTransport | undefined;
  #retry: ReturnType<typeof setTimeout> | undefined;
  /** Whether to report who speaks. */
  volumes = false;
  /** The player of all songs until `stopMusic`. */
  music: MusicOutput | undefined;

  constructor(createTransport: CreateTransport, tell: Tell, ears = new VoiceOutput()) {
    this.#createTransport = createTransport;
    this.#ears = ears;
    this.#tell = tell;
    this.#connect(0); // connects in advance, while the app still learns which channel to join
    const { signal } = this.#life;
    addEventListener("pointerup", this.#wake, { signal });
    document.addEventListener("visibilitychange", this.#wake, { signal });
  }

  /** 0: everyone may speak. 1: only users with role 1, the broadcasters. */
  setProfile(profile: number) {
    this.#profile = profile;
    this.#updateMicrophone();
  }

  setRole(role: VoiceRole) {
    this.#role = role;
    this.#link?.setRole(role);
    this.#updateMicrophone();
  }

  mute(muted: boolean) {
    this.#muted = muted;
    this.#updateMicrophone();
  }

  join(token: string, channel: string, uid: number) {
    this.leave();
    if (channel !== this.#channel) this.stopMusic();
    this.#channel = channel;
    this.#stay = { token, channel, uid };
    if (this.#link) this.#link.join();
    else this.#connect(0);
    this.#updateMicrophone();
  }

  /** Leaves the channel. Music plays on, as the app soon joins again if the service was restarted. */
  leave() {
    if (!this.#stay) return;
    this.#stay = undefined;
    clearTimeout(this.#retry);
    this.#hangUp();
    this.#ears.play(null);
    this.#updateMicrophone();
    this.#tell("onLeaveChannel", {});
  }

  destroy() {
    this.leave();
    this.stopMusic();
    this.#hangUp();
    this.#life.abort();
  }

  #hangUp() {
    this.#link?.close();
    this.#link = undefined;
  }

  /** Plays a file from its beginning, in place of the one before. */
  startMusic(file: Blob, options: MusicOptions) {
    this.music ??= new MusicOutput();
    this.music.load(file, options);
    this.#publish();
    return this.music.play();
  }

  /** The volume in percent, also of later songs. Opens the player, so that a tap can unlock it. */
  set musicVolume(percent: number) {
    this.music ??= new MusicOutput();
    this.music.volume = percent;
  }

  stopMusic() {
    this.music?.close();
    this.music = undefined;
    this.#publish();
  }

  #wake = () => this.music?.wake();

  #connect(failures: number) {
    let joined = false; // while false, each failure lengthens the pause before the next attempt
    const interrupted = () => this.#tell("onConnectionInterrupted", { tellsReturn: true });
    this.#link = this.#createTransport({
      isCall: () => this.#profile === 0,
      join: () => this.#stay && { ...this.#stay, role: this.#role },
      handleVoices: (voices) => this.#ears.play(voices),
      notice: (notice) => this.#handleNotice(notice),
      connected: () => {
        joined = true;
        this.#tell("onJoinChannelSuccess", { uid: this.#stay?.uid });
      },
      interrupted,
      lost: () => {
        this.#link = undefined;
        if (!this.#stay) return;
        const failed = joined ? 0 : failures;
        if (!failed) interrupted();
        this.#retry = setTimeout(() => this.#connect(failed + 1), Math.min(3000, 200 * 2 ** failed));
      },
    });
    this.#publish();
  }

  #handleNotice({ others, userJoined, userOffline, volumes, error }: VoiceNotice) {
    const me = this.#stay?.uid;
    for (const uid of others ?? []) this.#tell("onUserJoined", { uid });
    if (userJoined) this.#tell("onUserJoined", { uid: userJoined });
    if (userOffline) this.#tell("onUserOffline", { uid: userOffline });
    if (volumes && this.volumes) {
      const speakers = volumes.map(([uid, volume]) => ({ uid: uid === me ? 0 : uid, volume }));
      this.#tell("onAudioVolumeIndication", { speakers });
    }
    if (!error) return;
    this.#tell("onError", { code: codes[error] });
    this.leave();
  }

  #updateMicrophone() {
    const speaks = this.#stay !== undefined && (this.#profile === 0 || this.#role === 1);
    void this.#microphone.set(speaks, this.#muted);
  }

  /** Reports that the microphone could not be opened. The user stays and listens; unmuting asks for it again. */
  #refused(error: unknown) {
    const forbidden = error instanceof DOMException && error.name === "NotAllowedError";
    this.#tell("onError", { code: forbidden ? codes.forbidden : codes.noMicrophone });
  }

  #publish() {
    const microphone = this.#microphone.track;
    const track = this.music ? this.music.trackWith(microphone) : microphone;
    this.#link?.speak(track);
  }
}
