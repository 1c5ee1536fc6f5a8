import { reaction } from "mobx";
import { AudioPlay, VoiceIntroduction } from "../../../kit/voice/AudioPlay";
import type { Entry } from "../../../toolkit/PageStack";
import type { SafePromise } from "../../../toolkit/SafePromise";
import { runAfter } from "../../../toolkit/timers";

/** Pages with live voice. The introduction pauses while one of them is open. */
const loud = ["/room", "/phone"];

/** A companion's spoken introduction. Starts by itself. Pauses below a page with live voice, or below two pages. */
export class VoiceIntroAutoplay {
  readonly introduction: VoiceIntroduction;

  constructor(url: string, seconds: number, entry: Pick<Entry, "pagesAbove">, life: AbortSignal) {
    this.introduction = new VoiceIntroduction(url, seconds);
    life.addEventListener("abort", this.pause, { once: true });
    const isAway = () => entry.pagesAbove.length > 1 || entry.pagesAbove.some(({ name }) => loud.includes(name));
    reaction(isAway, (away) => away && this.pause(), { signal: life });
    runAfter(500, life, () => {
      if (!isAway()) this.play();
    });
  }

  /** Starts from the beginning, even while it is playing. */
  play = (): SafePromise => AudioPlay.instance.begin(this.introduction);

  /** Stops the introduction, but not another voice that has started meanwhile. */
  pause = () => {
    if (AudioPlay.instance.now === this.introduction) AudioPlay.instance.stop();
  };
}
