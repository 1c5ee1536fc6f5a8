import { makeAutoObservable, runInAction, when } from "mobx";
import { CachedImageManager } from "../../../kit/pictures/CachedImageManager";
import { anySignal } from "../../../toolkit/anySignal";
import { runEvery } from "../../../toolkit/timers";

const pause = 3000;

const isHere = (url: string | undefined) => url !== undefined && CachedImageManager.instance.find(url).state !== "loading";

/** Shows one photo after another until the user touches them. Waits while the next one is loading. */
export class PhotoSlideshow {
  index = 0;
  readonly #touched = new AbortController();

  /** `photos` returns the photos' addresses. */
  constructor(photos: () => readonly string[], isSeen: () => boolean, life: AbortSignal) {
    makeAutoObservable(this, {}, { autoBind: true });
    const signal = anySignal(life, this.#touched.signal);
    const turn = () => {
      const next = (this.index + 1) % photos().length;
      if (isSeen() && isHere(photos()[next])) runInAction(() => (this.index = next));
    };
    when(() => photos().length > 1 && isHere(photos()[0]), { signal }).then(
      () => runEvery(pause, signal, turn),
      () => {}, // touched before the first photo was loaded
    );
  }

  stop() {
    this.#touched.abort();
  }

  /** Called when a swipe has ended at this photo. */
  selectPage(index: number) {
    this.index = index;
  }
}
