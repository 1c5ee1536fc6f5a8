import { makeAutoObservable, runInAction } from "mobx";
import { clock } from "../../../base/clock";
import { cacheGiftWithTry } from "../../../kit/gift/giftArchive";
import { CachedImageManager } from "../../../kit/pictures/CachedImageManager";
import { sleep } from "../../../toolkit/timers";
import { flyingPicture } from "./flyingPicture";
import type { RoomGift } from "./readGift";

/** The longest duration of each phase in ms, so that a broken or large gift does not hold up the next one. */
const limits = { load: 15_000, come: 1000, play: 20_000, go: 1500 };

/** A flying gift: it comes from its giver into the middle, plays there, and goes on to its receivers. */
export class FlyingGift {
  phase: "loads" | "comes" | "plays" | "goes" = "loads";
  /** Whether the animation is visible. Until then a picture is shown in its place. */
  hasBegun = false;
  /** Called by the view when the animation has ended or cannot be loaded. */
  end = () => {};

  constructor(
    readonly gift: RoomGift,
    readonly arrived = clock.start(),
  ) {
    makeAutoObservable(this, { gift: false, arrived: false, end: false }, { autoBind: true });
  }

  async fly(life: AbortSignal) {
    const { id, size, fillsScreen, hasEnd } = this.gift;
    if (!fillsScreen) CachedImageManager.preCache(flyingPicture(id)); // shown as soon as the gift's archive is loaded
    const isHere = await Promise.race([cacheGiftWithTry(id, size), sleep(limits.load, life)]);
    if (!isHere || life.aborted) return;
    if (hasEnd) CachedImageManager.preCache(flyingPicture(id, hasEnd));
    if (!fillsScreen) {
      this.#enter("comes");
      await sleep(limits.come, life);
    }
    const played = new Promise<void>((end) => (this.end = end));
    this.#enter("plays");
    await Promise.race([played, sleep(limits.play, life)]);
    if (fillsScreen) return;
    this.#enter("goes");
    await sleep(limits.go, life);
  }

  begin() {
    this.hasBegun = true;
  }

  #enter(phase: FlyingGift["phase"]) {
    runInAction(() => (this.phase = phase));
  }
}
