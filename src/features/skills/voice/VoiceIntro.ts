import { makeAutoObservable, reaction, runInAction } from "mobx";
import { soleVoice } from "../../../base/media/soleVoice";
import type { Entry } from "../../../toolkit/PageStack";
import { joined } from "../../../toolkit/signals";
import { after, every } from "../../../toolkit/timers";

/** People talk there. */
const loud = ["/room", "/phone"];

/** What a companion says of himself. It begins by itself, and goes on under the one page that a tap opens from here. */
export class VoiceIntro {
  plays = false;
  /** Seconds of its stated length that are left; one that runs on counts no further. */
  left: number;
  readonly #player = new Audio();
  #run = new AbortController();

  constructor(
    readonly url: string,
    readonly seconds: number,
    entry: Pick<Entry, "pagesAbove">,
    readonly life: AbortSignal,
  ) {
    this.left = seconds;
    makeAutoObservable(this, { url: false, seconds: false, life: false }, { autoBind: true });
    this.#player.onended = this.rest;
    life.addEventListener("abort", this.pause, { once: true });
    const isAway = () => entry.pagesAbove.length > 1 || entry.pagesAbove.some(({ name }) => loud.includes(name));
    reaction(isAway, (away) => away && this.pause(), { signal: life });
    after(500, life, () => {
      if (!isAway()) this.play();
    });
  }

  /** From its beginning, also while it plays. */
  async play() {
    soleVoice(this.pause);
    this.#run.abort();
    this.#run = new AbortController();
    const run = joined(this.life, this.#run.signal);
    this.#player.src = this.url;
    const isHeard = await this.#player.play().then(
      () => true,
      () => false, // a phone may want a tap first
    );
    if (run.aborted) {
      if (this.life.aborted || this.#run.signal.aborted) this.#player.pause(); // it was hushed before it spoke
      return;
    }
    if (!isHeard) return this.rest();
    runInAction(() => {
      this.plays = true;
      this.left = this.seconds;
    });
    every(1000, run, this.countDown);
  }

  pause() {
    this.#run.abort();
    this.#player.pause();
    this.rest();
  }

  private rest() {
    this.plays = false;
  }

  private countDown() {
    this.left--;
    if (this.left <= 0) this.#run.abort();
  }
}
