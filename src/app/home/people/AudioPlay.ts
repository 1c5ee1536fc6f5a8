import { makeAutoObservable } from "mobx";
import { eventCenter } from "../../../base/events";
import { soleVoice } from "../../../base/media/soleVoice";
import { every } from "../../../toolkit/timers";

/** Plays one voice introduction at a time, for all the buttons that show one. */
export class AudioPlay {
  static readonly instance = new AudioPlay();
  /** The clip that plays. */
  url = "";
  /** Seconds of its stated length that are left; one that runs on counts no further. */
  left = 0;
  readonly #player = globalThis.Audio && new Audio();
  #run = new AbortController();

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true });
    // nobody is heard behind another page, nor once his own is closed
    eventCenter.addListener("Navigator.Page.Push", this.stop);
    eventCenter.addListener("Navigator.Page.Remove", this.stop);
  }

  /** A tap on the clip that plays stops it. */
  async play(url: string, seconds: number) {
    const isPlaying = url === this.url;
    this.stop();
    if (isPlaying) return;
    soleVoice(this.stop);
    this.url = url;
    this.left = seconds;
    this.#run = new AbortController();
    const { signal } = this.#run;
    this.#player.src = url;
    this.#player.onended = this.stop;
    every(1000, signal, this.countDown);
    await this.#player.play().catch(() => signal.aborted || this.stop());
  }

  stop() {
    this.#run.abort();
    this.url = "";
    this.#player?.pause();
  }

  countDown() {
    this.left = Math.max(0, this.left - 1);
  }
}
