import { makeAutoObservable, observableRef, runInAction } from "mobx";
import { eventCenter } from "../../base/events";
import { takeAudioFocus } from "../../base/media/takeAudioFocus";
import type { SafePromise } from "../../toolkit/SafePromise";
import { runEvery } from "../../toolkit/timers";

/** The recorded voice introduction of a user. */
export class VoiceIntroduction {
  plays = false;
  /** Seconds left of its stated length. Keeps its value after a stop, and stays 0 if the clip is longer. */
  left: number;

  constructor(
    readonly url: string,
    readonly seconds: number,
  ) {
    this.left = seconds;
    makeAutoObservable(this, { url: false, seconds: false });
  }
}

/** Seconds that a clip may run beyond its stated length, so that one of "1″" can't play for an hour. */
const leeway = 5;

/** The only player of voice introductions. */
export class AudioPlay {
  static readonly instance = new AudioPlay();
  /** The clip that plays, or is about to. */
  now: VoiceIntroduction | undefined = undefined;
  readonly #player = globalThis.Audio && new Audio();
  #run = new AbortController();

  constructor() {
    makeAutoObservable(this, { now: observableRef }, { autoBind: true });
  }

  /** Plays a clip of a list, or stops it if it plays already. It also stops when a page opens or closes. */
  play(url: string, seconds: number): SafePromise;
  async play(url: string, seconds: number) {
    if (url === this.now?.url) return this.stop();
    const begun = this.begin(new VoiceIntroduction(url, seconds));
    eventCenter.addListener("Navigator.Page.Push", this.stop, this.#run.signal);
    eventCenter.addListener("Navigator.Page.Remove", this.stop, this.#run.signal);
    await begun;
  }

  /** Plays from the beginning, also if it plays already. */
  begin(introduction: VoiceIntroduction): SafePromise;
  async begin(introduction: VoiceIntroduction) {
    this.stop();
    takeAudioFocus(this.stop);
    this.now = introduction;
    this.#run = new AbortController();
    const { signal } = this.#run;
    this.#player.src = introduction.url;
    this.#player.onended = this.stop;
    const isHeard = await this.#player.play().then(
      () => true,
      () => false, // the browser refuses to play sound, as some do before the first tap
    );
    if (signal.aborted) {
      if (!this.now) this.#player.pause(); // stopped before it could be heard
      return;
    }
    if (!isHeard) return this.stop();
    runInAction(() => Object.assign(introduction, { plays: true, left: introduction.seconds }));
    runEvery(1000, signal, () => this.countDown(introduction));
  }

  stop() {
    this.#run.abort();
    if (this.now) this.now.plays = false;
    this.now = undefined;
    this.#player?.pause();
  }

  private countDown(introduction: VoiceIntroduction) {
    introduction.left = Math.max(0, introduction.left - 1);
    if (this.#player.currentTime > introduction.seconds + leeway) this.stop();
  }
}
