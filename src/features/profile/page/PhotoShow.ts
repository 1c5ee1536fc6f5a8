import { makeAutoObservable, runInAction } from "mobx";
import { joined } from "../../../toolkit/signals";
import { every } from "../../../toolkit/timers";

const pause = 3000;

/** Shows one photo after another, until somebody touches them. */
export class PhotoShow {
  index = 0;
  readonly #touched = new AbortController();

  constructor(count: () => number, isSeen: () => boolean, life: AbortSignal) {
    makeAutoObservable(this, {}, { autoBind: true });
    every(pause, joined(life, this.#touched.signal), () => {
      if (count() > 1 && isSeen()) runInAction(() => (this.index = (this.index + 1) % count()));
    });
  }

  stop() {
    this.#touched.abort();
  }

  /** A finger has brought this one into sight. */
  settle(index: number) {
    this.index = index;
  }
}
