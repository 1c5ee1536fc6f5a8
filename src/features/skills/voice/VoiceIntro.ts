import { reaction } from "mobx";
import { AudioPlay, Introduction } from "../../../kit/voice/AudioPlay";
import type { Entry } from "../../../toolkit/PageStack";
import type { SafePromise } from "../../../toolkit/SafePromise";
import { runAfter } from "../../../toolkit/timers";

/** People talk there. */
const loud = ["/room", "/phone"];

/** What a companion says of himself. It begins by itself, and goes on under the one page that a tap opens from here. */
export class VoiceIntro {
  readonly introduction: Introduction;

  constructor(url: string, seconds: number, entry: Pick<Entry, "pagesAbove">, life: AbortSignal) {
    this.introduction = new Introduction(url, seconds);
    life.addEventListener("abort", this.pause, { once: true });
    const isAway = () => entry.pagesAbove.length > 1 || entry.pagesAbove.some(({ name }) => loud.includes(name));
    reaction(isAway, (away) => away && this.pause(), { signal: life });
    runAfter(500, life, () => {
      if (!isAway()) this.play();
    });
  }

  /** From its beginning, also while it plays. */
  play = (): SafePromise => AudioPlay.instance.begin(this.introduction);

  /** Whoever speaks by now goes on. */
  pause = () => {
    if (AudioPlay.instance.now === this.introduction) AudioPlay.instance.stop();
  };
}
