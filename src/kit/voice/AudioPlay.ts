import { makeAutoObservable, observableRef, runInAction } from "mobx";
import { eventCenter } from "../../base/events";
import { takeAudioFocus } from "../../base/media/takeAudioFocus";
import type { SafePromise } from "../../toolkit/SafePromise";
import { runEvery } from "../../toolkit/timers";

/** What somebody says of himself. */
export class Introduction {
  plays = false;
  /** Seconds of its stated length that are left, also once it was stopped; one that runs on counts no further. */
  left: number;

  constructor(
    readonly url: string,
    readonly seconds: number,
  ) {
    this.left = seconds;
    makeAutoObservable(this, { url: false, seconds: false });
  }
}

/** In seconds: what a clip may last beyond what its owner says. Nobody is talked to for an hour after a tap on 1″. */
const leeway = 5;

/** The one player of all voice introductions. */
export class AudioPlay {
  static readonly instance = new AudioPlay();
  /** Plays, or is about to. */
  now: Introduction | undefined = undefined;
  readonly #player = globalThis.Audio && new Audio();
  #run = new AbortController();

  constructor() {
    makeAutoObservable(this, { now: observableRef }, { autoBind: true });
  }

  /** For lists: a tap on the clip that plays stops it, and nobody is heard behind another page, nor once his own is closed. */
  play(url: string, seconds: number): SafePromise;
  async play(url: string, seconds: number) {
    if (url === this.now?.url) return this.stop();
    const begun = this.begin(new Introduction(url, seconds));
    eventCenter.addListener("Navigator.Page.Push", this.stop, this.#run.signal);
    eventCenter.addListener("Navigator.Page.Remove", this.stop, this.#run.signal);
    await begun;
  }

  /** From its beginning, also while it plays. */
  begin(introduction: Introduction): SafePromise;
  async begin(introduction: Introduction) {
    this.stop();
    takeAudioFocus(this.stop);
    this.now = introduction;
    this.#run = new AbortController();
    const { signal } = this.#run;
    this.#player.src = introduction.url;
    this.#player.onended = this.stop;
    const isHeard = await this.#player.play().then(
      () => true,
      () => false, // a phone may want a tap first
    );
    if (signal.aborted) {
      if (!this.now) this.#player.pause(); // it was hushed before it spoke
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

  private countDown(introduction: Introduction) {
    introduction.left = Math.max(0, introduction.left - 1);
    if (this.#player.currentTime > introduction.seconds + leeway) this.stop();
  }
}
