import { makeAutoObservable, runInAction } from "mobx";

const pause = 3000;

/** Shows one photo after another, until somebody touches them. */
export class PhotoShow {
  index = 0;
  readonly #timer: ReturnType<typeof setInterval>;

  constructor(count: () => number, life: AbortSignal) {
    makeAutoObservable(this, {}, { autoBind: true });
    this.#timer = setInterval(() => {
      if (count() > 1 && !document.hidden) runInAction(() => (this.index = (this.index + 1) % count()));
    }, pause);
    life.addEventListener("abort", this.stop, { once: true });
  }

  stop() {
    clearInterval(this.#timer);
  }

  /** A finger has brought this one into sight. */
  settle(index: number) {
    this.index = index;
  }
}
