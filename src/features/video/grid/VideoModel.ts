import { makeAutoObservable, runInAction } from "mobx";
import type { VideoInfo } from "../../../base/media/VideoInfo";
import { stack } from "../../../toolkit/stack";
import { sleep } from "../../../toolkit/timers";
import { createVideoFeed } from "../videoApi";
import { columnsOf } from "./columnsOf";

/** The feed as a grid of covers. */
export class VideoModel {
  readonly feed;
  /** The outcome of the last pull, until the user has seen it. */
  pulled: "idle" | "refreshing" | "completed" | "failed" = "idle";
  /** Whether the strip above the list, which shows this outcome, is open. */
  isOpen = false;
  readonly #life: AbortSignal;

  constructor(life: AbortSignal) {
    this.#life = life;
    this.feed = createVideoFeed(life);
    makeAutoObservable(this, { feed: false }, { autoBind: true });
  }

  get columns() {
    return columnsOf(this.feed.rows);
  }

  async refresh() {
    if (this.pulled !== "idle") return;
    this.pulled = "refreshing";
    this.isOpen = true;
    let outcome: "completed" | "failed" = "completed";
    await this.feed.refresh(() => (outcome = "failed"));
    runInAction(() => (this.pulled = outcome));
    await sleep(600, this.#life).catch(() => {});
    runInAction(() => (this.isOpen = false));
    await sleep(300, this.#life).catch(() => {}); // the text stays while the strip closes
    runInAction(() => (this.pulled = "idle"));
  }

  /** Called when the user scrolls near the end. */
  reachEnd() {
    if (this.feed.end !== "failed" && this.pulled === "idle") this.feed.more();
  }

  play(video: VideoInfo) {
    stack.push("/videoPlay", { feed: this.feed, index: this.feed.rows.indexOf(video) });
  }
}
